#pragma once
#include "core/Engine.h"

namespace engine {
class RawImage;
}
class LoadSpriteFromResources;

// The page of a loading card: a live event's splash picture or else the packaged one, and on the first loading screen
// of a start the safety notice and the way to the age page. Whatever a card does not have may be left out.
class LoadingScreen : public Component {
public:
    // The flow holds its card while the page is open.
    void ShowAgePage() { SetAgePageOpen(true); }
    void HideAgePage() { SetAgePageOpen(false); }
    void ShowICPUrl();

protected:
    void OnEnable() override;
    void OnDisable() override { ShowFallbackPicture(false); }

private:
    void ShowPicture();
    void ShowFallbackPicture(bool shown);
    void SetAgePageOpen(bool open);
    void ListenToBackButton(bool listen);
    bool OnBackButton(); // closes the age page

    // Authored
    Ref<RawImage> m_loadingScreenTexture;
    Ref<LoadSpriteFromResources> m_loadSpriteFromResources;
    Ref<Object> m_ageContent, m_safetyWarning;
    Ref<Object> m_buttonAge, m_buttonAgeClose, m_buttonICP; // they get their actions from here

    bool m_isFirst = true;

    DESCRIBE(LoadingScreen, Component, m_loadingScreenTexture, m_loadSpriteFromResources, m_ageContent, m_safetyWarning,
             m_buttonAge, m_buttonAgeClose, m_buttonICP, ShowAgePage, HideAgePage, ShowICPUrl)
};
