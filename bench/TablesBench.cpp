// A table set the size of a live game: 156 tables, 60,000 rows, 12 MB. TablesLoad is to stay within 1.5 times
// TablesLoadLibrariesAlone, a lookup by key under 20 ns.
#include <benchmark/benchmark.h>
#include <openssl/evp.h>
#include <zlib.h>

#include <random>

#include "engine/scene/Engine.h"
#include "tables/Manager.h"
#include "tables/builder/TableCompiler.h"
#include "tables/rows/CArms.h"
#include "tables/store/TableFile.h"
#include "tables/store/TableSet.h"

namespace {

// 156 tables of 385 rows make 60,060 rows.
constexpr int ROWS_A_TABLE = 385;

// One table as it would lie on disk: `text` is the encoded form, while `size` counts the bytes of
// the compiled table inside it.
struct TableFile {
    std::string name;
    std::string text;
    size_t size;  // of its buffer
};

// Makes up a value that fits the column: true for a flag, 0 to 499 for a number, a quoted sentence
// for a string. A vector column gets four of them in brackets, each drawn anew.
std::string CellJson(const TBL::Column& column, std::mt19937& random) {
    const auto one = [&] {
        if (column.kind == TBL::Kind::BOOL) return std::string("true");
        if (column.kind != TBL::Kind::STRING) return std::to_string(random() % 500);
        return Text::Format("\"Lantern {0} of the road, lit at dusk for hero {1} and all who follow {2}\"", random(),
                            random() % 99, random() % 999);
    };
    return column.isVector ? Text::Format("[{0},{1},{2},{3}]", one(), one(), one(), one()) : one();
}

// Writes a whole table as JSON text. The first column is the key and counts from 1, so keys do not
// repeat within a table; a text key becomes Constant_1, Constant_2 and so on.
std::string TableJson(const TBL::Schema& schema, std::mt19937& random) {
    std::vector<std::string> rows;
    for (int key = 1; key <= ROWS_A_TABLE; ++key) {
        std::string row =
            Text::Format(schema.HasTextKey() ? "{0}:\"Constant_{1}\"" : "{0}:{1}", schema.columns[0].name, key);
        // The key is already written, so the cells begin with the second column.
        for (const TBL::Column& column : schema.columns.subspan(1))
            row += Text::Format(",{0}:{1}", column.name, CellJson(column, random));
        rows.push_back("{" + row + "}");
    }
    return "{Rows:[" + Text::Join(rows, ",") + "]}";
}

// Compiles and encodes made-up rows for each schema. The seed is fixed, so TablesLoad and
// TablesLoadLibrariesAlone decode the same content and their times can be compared.
std::vector<TableFile> LiveSizedSet() {
    std::mt19937 random(1);
    std::vector<TableFile> files;
    for (const TBL::Schema& schema : TBL::Schema::All()) {
        const std::string bytes = Table::CompileTable(schema, TableJson(schema, random));
        files.push_back({std::string(schema.name), Table::EncodeTableFile(bytes, Table::TableKey()), bytes.size()});
    }
    return files;
}

// Takes each file's text back to its buffer, has it verified under the table's name, and files it
// under that name.
TBL::Version Decode(const std::vector<TableFile>& files) {
    const Core::Aes128Info key = Table::TableKey();
    TBL::Version set;
    for (const TableFile& file : files)
        set[file.name].buf = Table::VerifiedBuffer(file.name, Table::DecodeTableFile(file.text, key));
    return set;
}

// Adds up the decoded sizes, not the longer encoded texts, with a million bytes to the megabyte.
void CountBytes(benchmark::State& state, const std::vector<TableFile>& files) {
    for (const TableFile& file : files) state.counters["MB"] += file.size / 1e6;
}

void TablesLoad(benchmark::State& state) {
    const Engine engine;
    const std::vector<TableFile> files = LiveSizedSet();
    // The set and its reader are temporaries, so each pass also pays for giving their memory back.
    for (auto _ : state) benchmark::DoNotOptimize(TBL::Reader(Decode(files)).Arms.Count());
    CountBytes(state, files);
}
BENCHMARK(TablesLoad)->Unit(benchmark::kMillisecond);

// The same layers straight through OpenSSL and zlib, between two buffers that are made once. Only the last
// layer goes into new memory, where the table would stay.
void TablesLoadLibrariesAlone(benchmark::State& state) {
    const Engine engine;
    const std::vector<TableFile> files = LiveSizedSet();
    const Core::Aes128Info key = Table::TableKey();
    // Each buffer holds 4 MiB, which has to be enough for any one table at each layer it passes
    // through.
    std::vector<uint8_t> a(4 << 20), b(4 << 20);
    EVP_CIPHER_CTX* cipher = EVP_CIPHER_CTX_new();
    for (auto _ : state) {
        std::vector<std::unique_ptr<uint8_t[]>> tables;
        for (const TableFile& file : files) {
            // Base64 gives three bytes for four characters, and this function counts the padding
            // as bytes too. A cipher text of 16 bytes is 24 characters long and comes back as 18.
            int size = EVP_DecodeBlock(a.data(), reinterpret_cast<const uint8_t*>(file.text.data()), file.text.size());
            int rest = 0;
            EVP_DecryptInit_ex(cipher, EVP_aes_128_cbc(), nullptr, key.Key.data(), key.IV.data());
            // Rounding down to whole AES blocks removes those extra bytes: 18 / 16 * 16 is 16.
            // Left in, they would look like the start of another block and the final step would
            // fail.
            EVP_DecryptUpdate(cipher, b.data(), &size, a.data(), size / 16 * 16);
            // The last block comes out here without its padding, so the plain text is `size +
            // rest` bytes long.
            EVP_DecryptFinal_ex(cipher, b.data() + size, &rest);
            size = EVP_DecodeBlock(a.data(), b.data(), size + rest);

            // The members left out are zero, which makes zlib use its own allocator.
            z_stream stream{
                .next_in = a.data(), .avail_in = uInt(size), .next_out = b.data(), .avail_out = uInt(b.size())};
            // The added 16 tells zlib to expect a gzip header in place of its own.
            inflateInit2(&stream, 16 + MAX_WBITS);
            inflate(&stream, Z_FINISH);
            // 400 characters become 300 bytes. The memory is not zeroed first, as the decoding
            // overwrites it.
            tables.push_back(std::make_unique_for_overwrite<uint8_t[]>(stream.total_out / 4 * 3));
            size = EVP_DecodeBlock(tables.back().get(), b.data(), stream.total_out);
            inflateEnd(&stream);
            // Padding can make the reported size up to two bytes larger than the table, so a
            // larger size is accepted and a smaller one is an error.
            if (size < static_cast<int>(file.size))
                return state.SkipWithError("the libraries did not decode the table");
        }
    }
    EVP_CIPHER_CTX_free(cipher);
    CountBytes(state, files);
}
BENCHMARK(TablesLoadLibrariesAlone)->Unit(benchmark::kMillisecond);

// The game's own set from its folder, with the derived lookups.
void TablesLoadWorld(benchmark::State& state) {
    const Engine engine;
    // Reading the set stands inside the loop, so the time includes the way from the folder.
    for (auto _ : state) Table::Manager::Inst().Use(Table::ReadBuiltTableSet());
}
BENCHMARK(TablesLoadWorld)->Unit(benchmark::kMillisecond);

// Asks for each key of a map in turn, in an order that has nothing to do with the file's.
template <class Map, class Read>
void LookUpAll(benchmark::State& state, const Map& map, Read read) {
    // The keys are taken out and shuffled before the timing starts, with a fixed seed, so each run
    // asks in the same order.
    auto keys = map.Keys();
    std::ranges::shuffle(keys, std::mt19937(1));
    // One round counts as as many iterations as there are keys, so the reported time is that of a
    // single lookup.
    while (state.KeepRunningBatch(keys.size()))
        for (const auto& key : keys) benchmark::DoNotOptimize(read(key));
}

void TablesLookUpById(benchmark::State& state) {
    const Engine engine;
    Table::Manager::Inst().Use(Table::ReadBuiltTableSet());
    // The reader is fetched anew for each key, so the time includes reaching the tables through
    // the global.
    LookUpAll(state, Table::Reader().Arms, [](int id) { return Table::Reader().Arms[id].Grade(); });
}
BENCHMARK(TablesLookUpById);

void TablesLookUpConstant(benchmark::State& state) {
    const Engine engine;
    Table::Manager::Inst().Use(Table::ReadBuiltTableSet());
    LookUpAll(state, Table::Reader().CONST, [](std::string_view name) { return Table::Const(name); });
}
BENCHMARK(TablesLookUpConstant);

}  // namespace
