#include "engine/Engine.h"
#include "support/TemporaryFolder.h"
#include <gmock/gmock.h>

using namespace engine;

namespace {

// Gives each test default settings, the same date, fresh shared state and its own data folder. A logged error fails the
// test.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        SettingBase::ResetAll();
        SettingBase::SetByName("data", m_dataFolder.emplace().Path()).value();
        SettingBase::SetByName("now", "2027-01-04T09:00Z").value();
        Logger::Reset();
        Logger::SetSink([](const LogLine& line) {
            if (line.IsError()) ADD_FAILURE() << "logged: " << line.text << "\n" << line.stack;
        });
    }
    void OnTestEnd(const testing::TestInfo&) override {
        Logger::SetSink([](const LogLine&) {});
        DestroyShared();
        m_dataFolder.reset();
    }

    std::optional<TemporaryFolder> m_dataFolder;
};

}

int main(int count, char** arguments) {
    setenv("TZ", "UTC", /*overwrite=*/true);
    testing::InitGoogleMock(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    return RUN_ALL_TESTS();
}
