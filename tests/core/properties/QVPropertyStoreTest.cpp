/*
 * Tests how the property store loads, saves and repairs its files, and how property lists and
 * their text form treat odd values. The fixture boots a store with a User whose handlers supply
 * and receive the language. A save runs the save handlers, turns the list into text, encrypts it
 * and writes a primary file and a backup, and a load takes the backup if the primary file is
 * damaged. The store is reached through static calls, so the handlers have to be registered again
 * after each boot.
 */
#include "core/properties/QVPropertyStore.h"
#include "core/properties/PropertyFileText.h"
#include "engine/io/Binary.h"
#include "engine/io/Crypto.h"
#include "engine/io/Disk.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "support/CoreTest.h"

namespace {

using testing::ElementsAre, testing::HasSubstr, testing::SizeIs;

// Simulates a class that saves the game's language in the QVPropertyStore.
struct User : Tracked {
    void OnLoad(QVPropertyList& properties, bool isNewFile) {
        language = properties.AsString("language_current", "English");
        sawNewFile = isNewFile;
        // A save requested from inside a load handler is refused, which the first test checks
        // through this flag.
        couldSaveWhileLoading = QVPropertyStore::SaveDelayed();
    }
    void OnSave(QVPropertyList& properties) {
        // The order of these two calls is the order of the properties in the file, which the
        // format test compares byte by byte.
        properties.AddProperty("language_override", true);
        properties.AddProperty("language_current", language);
        ++saves;
        // The flag is cleared as it is read. Otherwise each save would ask for another without
        // end.
        if (std::exchange(asksAgain, false)) QVPropertyStore::SaveDelayed();
    }
    void OnSuccess(QVPropertyList&) { ++successes; }

    std::string language;
    bool sawNewFile = false, couldSaveWhileLoading = false, asksAgain = false;
    int saves = 0, successes = 0;
};

class PropertyFiles : public CoreTest {
protected:
    PropertyFiles() { Boot(); }

    // Replaces the store as a restart of the game would, while the files and m_user stay. The
    // handlers are added before Load, because OnLoad has to receive the loaded list.
    void Boot(int clientVersion = 1) {
        m_store.reset();
        m_store.emplace("TestProperties", clientVersion, "TestProperties");
        QVPropertyStore::AddLoadHandler(Bind<&User::OnLoad>(&m_user), true);
        QVPropertyStore::AddSaveHandler(Bind<&User::OnSave>(&m_user));
        QVPropertyStore::AddSaveSuccessHandler(Bind<&User::OnSuccess>(&m_user));
        QVPropertyStore::Load();
    }
    bool Save(std::string language) {
        m_user.language = std::move(language);
        return QVPropertyStore::Save();
    }

    const std::string m_primary = Folders::Data() + "/TestProperties", m_backup = m_primary + "-backup";
    User m_user;
    // Declared after m_user and therefore destroyed before it, so the handlers bound to m_user do
    // not outlive their target.
    std::optional<QVPropertyStore> m_store;
};

TEST_F(PropertyFiles, RequestsOfOneFrameGiveOneFileInTheKnownFormat) {
    EXPECT_TRUE(m_user.sawNewFile);
    EXPECT_FALSE(m_user.couldSaveWhileLoading);
    m_user.language = "French";
    // Requests are gathered: nothing is on the disk until the frame runs, and then the save
    // handlers run once for the three calls.
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(QVPropertyStore::SaveDelayed());
    EXPECT_FALSE(Files::Exists(m_primary));
    RunFrames(1);
    EXPECT_EQ(m_user.saves, 1);

    const std::string file = Files::Read(m_primary).value();
    // The plain text has the client version, the number of properties, and then a checksum and a
    // value for each, one per line. The name in capitals gives the same checksum as the name that
    // was saved, since case is ignored.
    std::string plain = fmt::format("1\n2\n{}\nTrue\n{}\nFrench\n", QVPropertyStore::GetCRC("language_override"),
                                    QVPropertyStore::GetCRC("LANGUAGE_CURRENT"));
    // Zero bytes fill the text up to whole AES blocks of 16 bytes, here three of them.
    plain.resize(48);
    // The file starts with the length 48, or 0x30, as four little-endian bytes. The explicit size
    // 4 is needed because the literal contains zero bytes.
    EXPECT_EQ(file.substr(0, 4), std::string("\x30\0\0\0", 4));
    EXPECT_EQ(Crypto::DecryptAes(file.substr(4), "VGVzdFByb3BlcnRp", "Gq4#vT9!zK2&wP6$").value(), plain);
    EXPECT_EQ(Files::Read(m_backup).value(), file);

    Boot();
    EXPECT_EQ(m_user.language, "French");
    // A store with another client version does not take over the old file but starts as if there
    // were none.
    Boot(2);
    EXPECT_TRUE(m_user.sawNewFile);
}

TEST_F(PropertyFiles, ADamagedFileGivesWayToTheBackup) {
    ASSERT_TRUE(Save("German"));
    const std::string backup = Files::Read(m_backup).value();
    ASSERT_TRUE(Save("French"));
    const std::string whole = Files::Read(m_primary).value();
    // Saving French replaced the backup too. With the German one put back, the loaded language
    // tells which of the two files was read.
    ASSERT_TRUE(Files::Write(m_backup, backup));

    std::vector<std::string> damaged;
    // Cuts the file at every length from 0 to one byte short of the whole.
    for (std::size_t length = 0; length < whole.size(); ++length) damaged.push_back(whole.substr(0, length));
    // Puts a wrong length before the intact content: a negative one, one that is a whole number of
    // blocks but less than the real 48, and one far beyond the end.
    for (const std::int32_t length : {-1, 32, INT32_MAX}) {
        AppendLittleEndian(damaged.emplace_back(), length);
        damaged.back() += whole.substr(4);
    }
    for (const std::string& file : damaged) {
        ASSERT_TRUE(Files::Write(m_primary, file));
        Boot();
        EXPECT_EQ(m_user.language, "German") << file.size();
        EXPECT_FALSE(m_user.sawNewFile);
    }

    // With both files damaged, the load gives the default and reports a new file.
    ASSERT_TRUE(Files::Write(m_backup, "damaged"));
    Boot();
    EXPECT_EQ(m_user.language, "English");
    EXPECT_TRUE(m_user.sawNewFile);
}

TEST_F(PropertyFiles, AFailingHandlerStopsNobody) {
    const ExpectedErrors errors;
    // OnSave is taken out and added again so that it stands behind the handler that throws. It
    // must still be called.
    QVPropertyStore::RemoveSaveHandler(Bind<&User::OnSave>(&m_user));
    QVPropertyStore::AddSaveHandler([](QVPropertyList&) { throw std::runtime_error("in save"); });
    QVPropertyStore::AddSaveHandler(Bind<&User::OnSave>(&m_user));
    QVPropertyStore::AddLoadHandler([](QVPropertyList&, bool) { throw std::runtime_error("in load"); }, false);
    EXPECT_TRUE(Save("French"));
    // Clearing the language first means that French can only come back from the file.
    m_user.language.clear();
    QVPropertyStore::Load();
    EXPECT_EQ(m_user.language, "French");
    EXPECT_TRUE(Save("German"));
    EXPECT_EQ(m_user.saves, 2);
    EXPECT_THAT(errors.Texts(), testing::IsSupersetOf({HasSubstr("in save"), HasSubstr("in load")}));
}

TEST_F(PropertyFiles, ARequestDuringTheDelayedSaveGivesAnotherInTheNextFrame) {
    m_user.asksAgain = true;
    QVPropertyStore::SaveDelayed();
    RunFrames(1);
    EXPECT_EQ(m_user.saves, 1);
    // Three more frames bring one more save and not three, because the second save asks for
    // nothing.
    RunFrames(3);
    EXPECT_EQ(m_user.saves, 2);
}

TEST_F(PropertyFiles, AFailedWriteIsTriedAgainButAFailedBackupIsReported) {
    const ExpectedErrors errors;
    {
        // The number chooses which write fails. 0 hits the primary file, which is then written on
        // another attempt, and 1 lets the primary file through and hits the backup.
        const Disk::Fault primary(Disk::Step::Write, 0);
        EXPECT_TRUE(Save("French"));
    }
    const Disk::Fault backup(Disk::Step::Write, 1);
    EXPECT_FALSE(Save("German"));
    // The one success belongs to the first save, as a save without its backup does not count.
    EXPECT_EQ(m_user.successes, 1);
    EXPECT_THAT(errors.Texts(),
                ElementsAre(HasSubstr("Exception occurred during saving"), HasSubstr("Unable to backup")));
}

TEST_F(PropertyFiles, AnOpenConflictWritesTheFileButIsNoSuccess) {
    QVPropertyStore::AddModifySaveHandler([](QVPropertyList&, bool&) { return true; });
    // This handler leaves the flag alone, so the conflict stays open. The file is written all the
    // same, but the call returns false and the success handlers are not told.
    QVPropertyStore::AddResolveConflictHandler([](QVPropertyList&, bool, bool&) {});
    EXPECT_FALSE(QVPropertyStore::SaveImmediate(true));
    EXPECT_TRUE(Files::Exists(m_primary));
    EXPECT_EQ(m_user.successes, 0);
    EXPECT_TRUE(QVPropertyStore::SaveImmediate(false));

    QVPropertyStore::AddResolveConflictHandler(
        [](QVPropertyList&, bool, bool& changesApplied) { changesApplied = true; });
    EXPECT_TRUE(QVPropertyStore::SaveImmediate(true));
}

TEST_F(PropertyFiles, NothingIsSavedAfterAResetOrWithoutAStore) {
    // After a reset, requests are refused until something has been loaded again.
    m_store->Reset();
    EXPECT_FALSE(QVPropertyStore::SaveDelayed());
    QVPropertyStore::Load();
    EXPECT_TRUE(QVPropertyStore::SaveDelayed());
    // The store goes while a delayed save is pending. The next frame must drop that request and
    // not touch the store.
    m_store.reset();
    RunFrames(1);
    EXPECT_FALSE(QVPropertyStore::Save());
    EXPECT_FALSE(QVPropertyStore::IsThereAnySaveHandler());
    EXPECT_EQ(m_user.saves, 0);
}

TEST_F(PropertyFiles, EachIdentifierHasItsOwnFilesInTheDataFolder) {
    ASSERT_TRUE(Save("French"));
    for (const auto& [identifier, version] : {std::pair{"a", "5"}, {"b", "9"}, {"c", "9"}})
        EXPECT_TRUE(m_store->TrySetPropertyValueOnSave(identifier, identifier, version));
    EXPECT_THAT(m_store->GetAllSaveIdentifiers(), ElementsAre("", "a", "b", "c"));
    // The saves b and c both have version 9, and the earlier one wins. A name without a save is
    // passed over.
    EXPECT_EQ(m_store->GetLastSaveIdentifier(std::vector<std::string>{"none", "a", "b", "c"}), "b");
    // The save "" has no version, so the time of its file counts as its version. That number is far higher than the
    // versions of the other saves.
    EXPECT_EQ(m_store->GetLastSaveIdentifier(), "");
    m_store->WipeSaveFile("c");
    EXPECT_THAT(m_store->GetAllSaveIdentifiers(), ElementsAre("", "a", "b"));
    m_store->LoadFromIdentifier("a");
    // The save "a" has no language, so OnLoad falls back to its default, while the save "" keeps
    // French.
    EXPECT_EQ(m_user.language, "English");
    EXPECT_EQ(m_store->GetPropertyValueFromSave("", "language_current"), "French");

    const ExpectedErrors errors;
    // An identifier that would lead out of the data folder is refused. The listing at the end also
    // shows that wiping spares files that are not saves.
    EXPECT_FALSE(m_store->TrySetPropertyValueOnSave("/../../outside", "key", "value"));
    ASSERT_TRUE(Files::Write(Folders::Data() + "/save.txt", "kept"));
    m_store->WipeAllSaveFiles();
    EXPECT_THAT(Files::List(Folders::Data()).value(), ElementsAre(HasSubstr("save.txt")));
}

TEST_F(PropertyFiles, DamagedValuesGiveTheDefaultAndOneError) {
    const ExpectedErrors errors;
    QVPropertyList list;
    list.AddProperty("Count", std::int64_t(-5));
    // A value with a line break is refused, because the text form gives each value one line. The
    // earlier -5 stays under its first name.
    list.AddProperty("COUNT", "two\nlines");
    EXPECT_EQ(list.AsInt("count"), -5);
    EXPECT_EQ(list.GetProperty("count")->name, "Count");
    EXPECT_EQ(list.AsUInt("count", 7), 7u);
    EXPECT_TRUE(list.AsBool("count", true));
    // One error for the refused text, one for reading -5 as unsigned and one for reading it as a
    // bool.
    EXPECT_THAT(errors.Texts(), SizeIs(3));

    // A comma, a slash and a space inside the number are tolerated. Adding the same name again
    // replaces the value.
    for (const auto& [text, number] : {std::pair{"1,5", 1.5f}, {"1/5", 1.5f}, {"1 000.5", 1000.5f}}) {
        list.AddProperty("share", text);
        EXPECT_EQ(list.AsFloat("share"), number);
    }
    EXPECT_THAT(errors.Texts(), SizeIs(5));

    // A property may be known by its checksum alone. It is still found by name, and the name can
    // be supplied later, but only if the checksum is in the list.
    list.AddProperty("", QVPropertyList::GetCRC("best"), UINT64_MAX);
    EXPECT_EQ(list.AsULong("best"), UINT64_MAX);
    EXPECT_EQ(list.GetProperty("best")->name, "");
    EXPECT_TRUE(list.AssociateNameWithProperty("Best"));
    EXPECT_EQ(list.GetProperty("best")->name, "Best");
    EXPECT_FALSE(list.AssociateNameWithProperty("worst"));
}

TEST(PropertyFileText, OnlyAWholeTextIsRead) {
    // Each case has a text and what it becomes after reading and writing. In the second, the space
    // and the carriage returns are tolerated, checksum 0 is dropped, the later value of 7 replaces
    // the earlier one in its old place, and the text after the four announced properties is
    // ignored, so 2 remain. The others are refused: a negative count, a count larger than the
    // content, a checksum that is no number, and a last value without its line end, which may have
    // been cut off.
    const std::pair<const char*, const char*> cases[] = {
        {"1\n0\n", "1\n0\n"}, {" 1\n4\n7\r\nold\r\n0\nskipped\n8\n\n7\nnew\nrest", "1\n2\n7\nnew\n8\n\n"},
        {"1\n-1\n", ""},      {"1\n2147483647\n7\na\n", ""},
        {"1\n1\nx\na\n", ""}, {"1\n1\n7\nFr", ""},
    };
    for (const auto& [text, rewritten] : cases) {
        const std::optional<QVPropertyList> read = Quovell::PropertyFileText::Read(text, 1);
        EXPECT_EQ(read ? Quovell::PropertyFileText::Write(*read, 1) : "", rewritten) << text;
    }
}

}
