/*
 * Holds the cipher, gzip and Base64 code against the command-line tools openssl, gzip and base64:
 * what one side wraps the other must unwrap, for single layers and for stacks of them. The fixture
 * writes a text into a scratch folder, sends it through a shell pipe and reads back the result, so
 * these tools must be installed where the tests run. Further tests fix the error messages for
 * damaged input and the handling of keys, digests and byte order marks.
 */
#include <fstream>

#include "core/codec/Aes128.h"
#include "core/codec/Base64.h"
#include "core/codec/Md5.h"
#include "core/codec/Zlib.h"
#include "core/settings/Settings.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ErrorOf.h"
#include "tests/support/ScratchFolder.h"

namespace {
const std::string key = "000102030405060708090a0b0c0d0e0f";

struct CodecTest : EngineTest {
    // What a pipe of command-line tools makes of a text.
    std::string Through(const std::string& tools, const std::string& text) const {
        // The stream is a temporary that closes at the end of this statement, so the file is
        // complete before the pipe reads it.
        std::ofstream(folder.path + "/in") << text;
        // The shell reports the status of the last tool in the pipe; when an earlier one fails, it
        // shows in the text that comes back.
        EXPECT_EQ(std::system(("cd '" + folder.path + "' && cat in | " + tools + " > out").c_str()), 0) << tools;
        std::ifstream result(folder.path + "/out");
        return {std::istreambuf_iterator<char>(result), {}};
    }

    ScratchFolder folder;
};
}  // namespace

TEST_F(CodecTest, EachLayeringOpensWithTheCommandLineToolsAndTheOtherWayRound) {
    using Step = std::function<std::string(std::string)>;
    struct Layer {
        Step wrap, unwrap;
        std::string wrapTool, unwrapTool;
    };
    // The tools must use the same initialisation vector as Aes128, or the first block would
    // differ.
    const std::string openssl = "openssl enc -aes-128-cbc -K " + key + " -iv " + Global::Settings().iv;
    const Layer base64{Base64::Encode, Base64::Decode, "base64 -w0", "base64 -d"};
    // Here base64 runs without -w0, so its output contains line breaks, which UnZip has to accept.
    const Layer zip{Zlib::Zip, Zlib::UnZip, "gzip -c | base64", "base64 -d | gunzip"};
    const Layer cipher{[](auto text) { return Aes128::EncryptText(text, key); },
                       [](auto text) { return Aes128::DecryptText(text, key); }, openssl + " | base64 -w0",
                       "base64 -d | " + openssl + " -d"};

    // The user key and the version file; rankings; frames and the stored log; tables.
    const std::vector<Layer> layerings[] = {{cipher}, {zip}, {zip, cipher}, {base64, zip, cipher}};
    for (const std::vector<Layer>& layers : layerings) {
        // The first text is exactly one cipher block of 16 bytes, the case where padding adds a
        // whole block. The second has letters outside ASCII and is longer than 65536 bytes.
        for (const std::string& text : {std::string("sixteen letters."), "등불 " + std::string(70000, 'x')}) {
            // Tools are appended for wrapping and put in front for unwrapping, so that the last
            // layer comes off first. For zip and cipher the unwrapping pipe is base64 -d, openssl
            // -d, base64 -d, gunzip, cat. The cat gives both pipes a start to build on.
            std::string ours = text, wrapping = "cat", unwrapping = "cat";
            for (const Layer& layer : layers) {
                ours = layer.wrap(ours);
                wrapping += " | " + layer.wrapTool;
                unwrapping = layer.unwrapTool + " | " + unwrapping;
            }
            EXPECT_EQ(Through(unwrapping, ours), text) << unwrapping;

            std::string theirs = Through(wrapping, text);
            for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) theirs = layer->unwrap(theirs);
            EXPECT_EQ(theirs, text) << wrapping;
        }
    }
}

TEST_F(CodecTest, ADamagedOrForeignTextGivesOneClearError) {
    const std::string cipher = Aes128::EncryptText("a text of more than one block", key);
    const std::string gzip = Base64::Decode(Zlib::Zip("a text"));
    const std::string foreign = "The text is damaged or was enciphered with another key.";
    const std::string notGzip = "The bytes are not a whole gzip stream.";

    EXPECT_EQ(ErrorOf([&] { Aes128::DecryptText(cipher, ""); }), foreign);
    // 24 characters of Base64 are 18 bytes, which is not a whole number of 16-byte blocks.
    EXPECT_EQ(ErrorOf([&] { Aes128::DecryptText(cipher.substr(0, 24), key); }), foreign);
    EXPECT_EQ(ErrorOf([&] { Aes128::DecryptText("", key); }), "The cipher was given an empty text.");
    EXPECT_EQ(ErrorOf([&] { Aes128::EncryptText("", key); }), "The cipher was given an empty text.");
    EXPECT_EQ(ErrorOf([&] { Aes128::EncryptText("a", "0011"); }), "A cipher key has 16, 24 or 32 bytes.");
    EXPECT_EQ(ErrorOf([&] { Aes128::HexStringToByte("0g"); }), "The text is not hexadecimal.");
    // In turn: foreign characters, a wrong length, too much padding, padding in the middle and a
    // byte outside ASCII.
    for (const char* text : {"<html>", "QQ=", "Q===", "QQ==QQ==", "QUJ\xFF"})
        EXPECT_EQ(ErrorOf([&] { Base64::Decode(text); }), "The text is not Base64.") << text;
    // Nothing at all, a text that is not gzip, a stream short of its last byte, and one whose
    // closing length field says 0 where the text has 6 bytes.
    for (const std::string& bytes : {std::string(), std::string("plain"), gzip.substr(0, gzip.size() - 1),
                                     gzip.substr(0, gzip.size() - 4) + std::string(4, '\0')})
        EXPECT_EQ(ErrorOf([&] { Zlib::UnZip(Base64::Encode(bytes)); }), notGzip);
}

TEST_F(CodecTest, KeysDigestsAndMarks) {
    EXPECT_EQ(Aes128::EncryptText("a", ""), Aes128::EncryptText("a", "5e0c3b9d2f64a7e81b0d5c3f9e2a4b67"));
    EXPECT_EQ(Aes128::ByteArrayToHexString(Aes128::HexStringToByte("0aFf7")), "0aff");
    EXPECT_EQ(Md5::Hex("abc"), "900150983cd24fb0d6963f7d28e17f72");
    // Two keys joined give 32 bytes, so this takes the longest key size. The byte order mark in
    // front of the text does not come back, and the next line expects the same of UnZip.
    EXPECT_EQ(Aes128::DecryptText(Aes128::EncryptText("\uFEFFa", key + key), key + key), "a");
    EXPECT_EQ(Zlib::UnZip(Zlib::Zip("\uFEFFa")), "a");
    // An empty text survives zipping, though the cipher refuses one.
    EXPECT_EQ(Zlib::UnZip(Zlib::Zip("")), "");
}
