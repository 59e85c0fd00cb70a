/*
 * Writes a diary of a chosen length on one device, syncs it, and reads it back on another to find
 * out which save sizes survive the trip. It also checks that refusing a save or a reply that is
 * too long does no damage.
 */
#include "services/server/DeviceTest.h"

namespace {

class SaveSizeTest : public DeviceTest {
protected:
    static constexpr std::string_view diary = "Diary";

    void WriteDiary(std::size_t length) {
        Boot("phone");
        PropertyStore::Store(diary, std::string(length, 'd'));
        Sync();
    }
    static std::size_t DiaryLength() { return PropertyStore::GetActiveProperties().GetString(diary).size(); }
};

TEST_F(SaveSizeTest, WhatGoesUpComesDown) {
    constexpr std::size_t largest = 4'190'000;
    for (const std::size_t length : {40'000uz, 1'000'000uz, largest}) {
        SCOPED_TRACE(length);
        WriteDiary(length);
        // A device name not used before has no save of its own, so the diary can only come from
        // the server.
        Boot(fmt::format("new device {}", length));
        EXPECT_TRUE(IsConnected());
        EXPECT_EQ(DiaryLength(), length);
    }

    const ExpectedErrors errors; // neither the disk nor the server accepts a save of this size
    WriteDiary(largest + 10'000);
    EXPECT_EQ(m_server.Kept(diary).size(), largest);
    EXPECT_EQ(errors.Texts().size(), 2u) << testing::PrintToString(errors.Texts());
    Boot("phone");
    EXPECT_TRUE(IsConnected());
    EXPECT_EQ(DiaryLength(), largest);
}

TEST_F(SaveSizeTest, ALongReplyWithoutASaveIsRefused) {
    std::string reply = R"({"AccountId":"local","Reason":[0)";
    for (int i = 0; i < 3'000'000; ++i) reply += ",0";
    // About 6 MB of valid JSON with an account id still counts as malformed, whereas a short reply
    // without a save is enough to connect.
    m_server.fixedAnswer = {.code = 200, .body = reply + "]}"};
    const ExpectedErrors errors;
    Boot();
    EXPECT_FALSE(IsConnected());
    EXPECT_EQ(Client().LastStatus(), VriskServer::Status::MalformedResponse);
}

}
