/*
 * Checks that Frame reads an encrypted text and its plain JSON as the same message, and that it
 * can read back what it has encoded itself.
 */
#include "net/protocol/Frame.h"

#include "core/json/NJson.h"
#include "net/operations/Session.h"
#include "tests/support/EngineTest.h"

namespace {
using namespace App::Net;
using FrameTest = EngineTest;

TEST_F(FrameTest, AFrameOfAnotherImplementationDecodesAsItsPlainJsonDoes) {
    const Frame frame("000102030405060708090a0b0c0d0e0f", "f094df3ececc6422e0769bf7d1c7002e");
    const std::string text =
        "bu3XmNRx5r2KEWKjHgLrlYN+F9kfExlh64JY55Y9B/F6UoVgGQihHuNrMC8fbVagO1Jb9MOFH7ZzHgHp4jqqauaErRjItz97tt7BaNkPMqdg"
        "UArdUeylM557wAtI8OCcWVUbEu9Vm4i2Zu5w0LNOM6iJOvNMtQpPFsVwKLyJmg3c9GyPnXfDKvTy+kgzmGt//gtwqEg+Gcs/dOdZs10ErooC"
        "oo0gL8uaQ6LJO0/alX0dXKHClpsckvPtczTQnmiJ";
    // Compared letter by letter, so the order of the fields and the lack of spaces matter.
    const std::string json = R"({"tid":0,"api":"_heart_beat","result":"success","serverTime":1700000000,"inbox":0,)"
                             R"("guildGiftInboxCheck":false,"noticeInfoUpdateCheck":false,"eventVersion":1})";
    EXPECT_EQ(frame.Decode(text), json);
    // Text that is already plain JSON passes through Decode unchanged.
    EXPECT_EQ(frame.Decode(json), json);
    EXPECT_EQ(frame.Decode(frame.Encode(json)), json);
    EXPECT_EQ(NJson::Decode<HeartBeat::Ack>(frame.Decode(text))->serverTime, 1700000000);
    // A Frame built without arguments has a different key, and must throw rather than return
    // garbled text.
    EXPECT_THROW(Frame().Decode(text), GameError) << "another key";
}

}  // namespace
