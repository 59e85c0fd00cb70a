/*
 * Saves values locally and checks what reaches the remote store, then changes the remote store and
 * checks what comes back. Only volume and speed are chosen for syncing, so "secret" shows that
 * other properties stay local. SaveAs loads a save, fills it and stores it, and leaves that save
 * as the current one for the steps that follow.
 */
#include "spare/core/cloud/Cloud.h"
#include "core/systems/ProcessManager.h"
#include "support/CoreTest.h"

namespace {

class CloudTest : public CoreTest {
protected:
    // The cloud is made as a member before this body runs, so both keys are chosen before the
    // Initialise action.
    CloudTest() {
        ProcessManager::RegisterSystem(m_store);
        m_cloud.AddPropertyKeyToSync("volume");
        m_cloud.AddPropertyKeyToSync("speed");
        ProcessManager::ProcessSystemAction(SystemAction::Initialise);
    }
    static std::string Key(std::string_view save, std::string_view name = "volume") {
        // Nothing separates the two parts, so the keys of saves "1" and "12" begin with the same
        // digit.
        return fmt::format("{}{}", save, QVPropertyList::GetCRC(name));
    }
    void SaveAs(std::string save, int volume) {
        m_store.LoadFromIdentifier(save);
        m_store.AddProperty("volume", volume);
        m_store.AddProperty("speed", 1);
        m_store.AddProperty("secret", 1);
        QVPropertyStore::Save();
    }

    QVPropertyStore m_store{"TestProperties", 1, "TestProperties"};
    QVCloud::Cloud& m_cloud = Make<QVCloud::Cloud>();
    QVCloud::Plugin::Cloud& m_remote = QVCloud::Plugin::Cloud::NativePluginInstance();
};

}

TEST_F(CloudTest, ChosenValuesGoUpAndEveryChangeOfAFrameComesDown) {
    SaveAs("a", 3);
    EXPECT_EQ(m_remote.StringForKey(Key("a")), "3");
    EXPECT_EQ(m_remote.StringForKey(Key("a", "secret")), "");
    m_store.LoadFromIdentifier("a");
    m_store.AddProperty("volume", 8);
    QVPropertyStore::Save();
    // The newer local 8 must replace the remote 3 and not be overwritten by it.
    EXPECT_EQ(m_store.GetPropertyValue("volume"), "8");
    EXPECT_EQ(m_remote.StringForKey(Key("a")), "8");
    EXPECT_TRUE(m_cloud.Synchronised());

    *static_cast<bool*>(FindMember(m_cloud, "useFindGameObject").Field()) = false;
    m_remote.SetStringForKey("9", Key("a"));
    m_remote.SetStringForKey("2.5", Key("a", "speed"));
    // Both notices arrive before the next frame, and each names one key. If only the last one
    // counted, volume would stay at 8.
    for (const char* name : {"volume", "speed"})
        m_remote.OnConnect().Invoke(fmt::format(
            R"({{"NSUbiquitousKeyValueStoreChangeReasonKey":3,"NSUbiquitousKeyValueStoreChangedKeysKey":["{}"]}})",
            Key("a", name)));
    RunFrames(1);
    // The reason 3 in the notices is read as AccountChange.
    EXPECT_EQ(m_cloud.LastChange().value().changeReason, QVCloud::ChangeReason::AccountChange);
    QVPropertyStore::Save();
    EXPECT_EQ(m_store.GetPropertyValue("volume"), "9");
    EXPECT_EQ(m_store.GetPropertyValue("speed"), "2.5");
    EXPECT_FALSE(m_cloud.IsDirty());
}

TEST_F(CloudTest, AllSavesAreSyncedAndNothingUnsavedIsLost) {
    SaveAs("b", 2);
    SaveAs("a", 1);
    m_remote.SetStringForKey("5", Key("b"));
    m_remote.SetStringForKey("7", Key("c"));
    // Save "a" is the current one and has a value not yet stored. Syncing must visit the other
    // saves without dropping it.
    m_store.AddProperty("unsaved", 8);
    m_cloud.StartRoutine(m_cloud.SyncAllSaveIdentifiers("volume"));
    EXPECT_EQ(m_store.GetPropertyValueFromSave("b", "volume"), "5");
    // Save "c" had only a remote key, which is enough to create it locally.
    EXPECT_THAT(m_store.GetAllSaveIdentifiers(), testing::Contains("c"));
    EXPECT_EQ(m_store.GetPropertyValueFromSave("a", "unsaved"), "8");
}

TEST_F(CloudTest, ResettingOneSaveLeavesTheOthers) {
    for (const char* save : {"12", "21", "1"}) SaveAs(save, 4);
    // Resets the current save, "1". Save "12" must keep its value although its keys start alike.
    m_cloud.ResetData();
    EXPECT_EQ(m_remote.RetrieveAllCloudKeys().size(), 6u);
    EXPECT_EQ(m_remote.StringForKey(Key("1")), "");
    EXPECT_EQ(m_remote.StringForKey(Key("12")), "4");
    m_cloud.ResetData("");
    EXPECT_THAT(m_remote.RetrieveAllCloudKeys(), testing::IsEmpty());

    ProcessManager::ProcessSystemAction(SystemAction::Shutdown);
    // After the shutdown a local save no longer goes up.
    SaveAs("1", 4);
    EXPECT_EQ(m_remote.StringForKey(Key("1")), "");
}
