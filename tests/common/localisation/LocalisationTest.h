/*
 * Prepares localisation tests whose texts and languages are under the test's control. The
 * constructor writes one encoded string table per language into a temporary content package, and
 * Boot restarts the game on it and creates the systems. From then on the fixture logs each
 * language change in m_changes. Receive hands a new table to the running string table, so it needs
 * Boot first.
 */
#pragma once
#include "common/localisation/Language.h"
#include "common/localisation/LocalisationMessages.h"
#include "common/localisation/QVLanguageState.h"
#include "common/localisation/StringTableVrisk.h"
#include "common/messages/MessageCodec.h"
#include "core/properties/QVPropertyStore.h"
#include "core/systems/ProcessManager.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "support/CoreTest.h"

// Uses a content package in which the text of the play button is the name of the language.
class LocalisationTest : public CoreTest {
protected:
    LocalisationTest() {
        Folders::SetPackage(m_package.Path());
        for (const Languages language :
             {Languages::EnglishUS, Languages::EnglishUK, Languages::French, Languages::Arabic})
            Files::Write(PackagedPath(language), Table(language, {{"BUTTON_PLAY", ToText(language)}})).value();
    }
    std::string PackagedPath(Languages language) const {
        return fmt::format("{}/Language Strings/{}.bytes", m_package.Path(), ToText(language));
    }

    // The flag chooses whether the stored properties are loaded before the language systems exist
    // or one frame after they start, so both orders can be tested. The listener is added before
    // the systems are made, so m_changes also catches changes during the start.
    void Boot(bool storeFirst = false) {
        Restart();
        m_changes.clear();
        Language::OnLanguageChanged().Add(Object::Make("Listener"),
                                          [this](Languages language) { m_changes.push_back(language); });
        ProcessManager::AdoptSystem(std::make_unique<QVPropertyStore>("0123456789abcdef", 1, "settings"));
        if (storeFirst) QVPropertyStore::Load();
        Make<Language>();
        Make<QVLanguageState>();
        Make<StringTableVrisk>();
        RunFrames(1);
        if (!storeFirst) QVPropertyStore::Load();
        RunFrames(5);
    }
    static std::string Table(Languages language, const std::map<std::string, std::string>& texts) {
        ClientDataAPI::LocalisationDefinitions definitions{
            .stringTable = ClientDataAPI::StringTable{.language = language, .hash = "1"}};
        definitions.supportedLanguages.emplace().push_back(
            ClientDataAPI::SupportedLanguage{language, {}, language == Languages::Arabic});
        definitions.stringTable->strings.emplace();
        for (const auto& [id, text] : texts)
            definitions.stringTable->strings->push_back(ClientDataAPI::LocalisedString{id, text});
        return MessageCodec::Encode(definitions).value();
    }
    // The table is labelled with the current language, so a test that wants another language must
    // switch first.
    static void Receive(const std::map<std::string, std::string>& texts) {
        StringTable::Instance()->UpdateLocalisationDefinition(Table(Language::GetLanguage(), texts));
    }

    TemporaryFolder m_package;
    std::vector<Languages> m_changes;
};
