#include "meta/frontend/MenuOptionsPanel.h"

#include "common/audio/Audio.h"
#include "common/localisation/Language.h"
#include "common/saves/PropertyStore.h"
#include "core/properties/QVPropertyStore.h"

REGISTER_TYPE(MenuOptionsPanel);

bool MenuOptionsPanel::MusicEnabled() const { return Audio::MusicEnabled(); }

bool MenuOptionsPanel::SFXEnabled() const { return Audio::SFXEnabled(); }

bool MenuOptionsPanel::SpeaksChinese() const { return Language::GetLanguage() == Languages::ChineseSimplified; }

void MenuOptionsPanel::Action_ToggleMusic() {
    Audio::SetMusicEnabled(!MusicEnabled());
    PropertyStore::SaveDelayed();
}

void MenuOptionsPanel::Action_ToggleSFX() {
    Audio::SetSFXEnabled(!SFXEnabled());
    PropertyStore::SaveDelayed();
}

void MenuOptionsPanel::Action_SetLanguage(Languages language) {
    if (Language::OverrideLanguage(language)) QVPropertyStore::Save();
}
