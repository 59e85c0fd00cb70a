#pragma once
#include "common/Edition.h"
#include "core/Engine.h"

class QVButton;

// The column of offers beside the main menu's logo: videos, other games and the newsletter. Lives on the page's root
// object.
class MainMenuOffers : public Component {
public:
    static constexpr bool IsEmailRegistrationAccessible() { return Edition::hasNewsletter; }

    void Refresh();
    void UpdateNewsletter(); // updates the newsletter's button, and gives the reward for subscribing if it is due
    // Opens the adverts for the publisher's other games automatically, if the tuning data allows it. Waits until no
    // dialog or toast is shown.
    Routine OpenCrossPromotion();

    void Action_OpenTumblink();
    void Action_OpenEmailRegistration();

private:
    Ref<QVButton> m_crossPromoButton;
    Ref<Object> m_emailRegistrationButton;
    bool m_tumblinkEnabled = false;

    DESCRIBE(MainMenuOffers, Component, m_crossPromoButton, m_emailRegistrationButton, m_tumblinkEnabled,
             Action_OpenTumblink, Action_OpenEmailRegistration)
};
