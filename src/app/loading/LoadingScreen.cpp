#include "app/loading/LoadingScreen.h"
#include "app/loading/SplashScreenHandler.h"
#include "common/bundles/LoadSpriteFromResources.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Device.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/pointers/Button.h"
#include "services/platform/ServiceSettings.h"

REGISTER_TYPE(LoadingScreen);

namespace {

void GiveAction(Ref<Object> button, Callback<void()> action) {
    if (button) button->FindOrAdd<Button>().OnClick().Add(action);
}

}

void LoadingScreen::OnEnable() {
    ShowPicture();
    if (m_ageContent && m_ageContent->SwitchedOn()) HideAgePage();
    if (std::exchange(m_isFirst, false)) {
        GiveAction(m_buttonAge, Bind<&LoadingScreen::ShowAgePage>(this));
        GiveAction(m_buttonAgeClose, Bind<&LoadingScreen::HideAgePage>(this));
        GiveAction(m_buttonICP, Bind<&LoadingScreen::ShowICPUrl>(this));
        return;
    }
    for (const Ref<Object> firstTimeOnly : {m_safetyWarning, m_buttonAge})
        if (firstTimeOnly) firstTimeOnly->SetActive(false);
}

void LoadingScreen::ShowPicture() {
    const Ref<SplashScreenHandler> splash = ProcessManager::GetSystemSafe<SplashScreenHandler>();
    const Ref<Texture> picture = splash && m_loadingScreenTexture ? splash->ActiveSplashScreen() : nullptr;
    if (m_loadingScreenTexture) {
        m_loadingScreenTexture->SetTexture(picture);
        m_loadingScreenTexture->SetEnabled(bool(picture));
    }
    ShowFallbackPicture(!picture);
}

void LoadingScreen::ShowFallbackPicture(bool shown) {
    if (m_loadSpriteFromResources) m_loadSpriteFromResources->GetObject().SetActive(shown);
}

void LoadingScreen::SetAgePageOpen(bool open) {
    m_ageContent->SetActive(open);
    EventDispatch::GenerateEvent("ShowAgeTip", open);
}

void LoadingScreen::ShowICPUrl() {
    if (const Result<> opened = Device::OpenAddress(ServiceSettings::registrationPage()); !opened)
        LogWarning("{}", opened.error());
}
