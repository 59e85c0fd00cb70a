#pragma once
#include "core/Engine.h"

namespace engine {
class RawImage;
}
class LoadSpriteFromResources;

// Shows the picture of a live event or the game's own picture.
class LoadingScreen : public Component {
public:
    // Opens the age page. The loading screen then stays visible until HideAgePage is called.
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

    Ref<RawImage> m_loadingScreenTexture;
    Ref<LoadSpriteFromResources> m_loadSpriteFromResources;
    Ref<Object> m_ageContent, m_safetyWarning;
    Ref<Object> m_buttonAge, m_buttonAgeClose, m_buttonICP; // OnEnable adds the click handlers of these buttons

    // True until the loading screen is shown for the first time. Later, the safety warning and the age button are
    // hidden.
    bool m_isFirst = true;

    DESCRIBE(LoadingScreen, Component, m_loadingScreenTexture, m_loadSpriteFromResources, m_ageContent, m_safetyWarning,
             m_buttonAge, m_buttonAgeClose, m_buttonICP, ShowAgePage, HideAgePage, ShowICPUrl)
};
