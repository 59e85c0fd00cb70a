#pragma once
#include "common/Edition.h"
#include "core/Engine.h"

class QVButton;

// The column of offers beside the main menu's logo: videos, other games, the newsletter. Stands on the page's root.
class MainMenuOffers : public Component {
public:
    static constexpr bool IsEmailRegistrationAccessible() { return Edition::hasNewsletter; }

    void Refresh();
    void UpdateNewsletter(); // and the reward that is due for it
    // By itself, if its conditions allow, once the player has seen all dialogs and toasts.
    Routine OpenCrossPromotion();

    void Action_OpenTumblink();
    void Action_OpenEmailRegistration();

private:
    Ref<QVButton> m_crossPromoButton;      // authored
    Ref<Object> m_emailRegistrationButton; // authored
    bool m_tumblinkEnabled = false;

    DESCRIBE(MainMenuOffers, Component, m_crossPromoButton, m_emailRegistrationButton, m_tumblinkEnabled,
             Action_OpenTumblink, Action_OpenEmailRegistration)
};
