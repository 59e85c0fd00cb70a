#pragma once

#include "app/stacks/MenuRoot.h"
#include "common/localisation/Languages.h"

// The options page. Every change is saved at once.
// Stand-in: music, sounds and the language; no account, notifications, legal texts or help.
class MenuOptionsPanel : public MenuRoot {
public:
    bool MusicEnabled() const;
    bool SFXEnabled() const;
    bool SpeaksChinese() const;
    bool SpeaksEnglish() const { return !SpeaksChinese(); } // all other languages show the English texts

    void Action_ToggleMusic();
    void Action_ToggleSFX();
    void Action_SetLanguage(Languages language);

    DESCRIBE(MenuOptionsPanel, MenuRoot, MusicEnabled, SFXEnabled, SpeaksChinese, SpeaksEnglish, Action_ToggleMusic,
             Action_ToggleSFX, Action_SetLanguage)
};
