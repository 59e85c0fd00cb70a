#pragma once
#include "core/Engine.h"
#include <any>

// One of the three pages of the character screen, as the MenuCharacterScreen drives them.
class ICharacterScreenPageController {
public:
    ENUMERATION(Pages, Main, Upgrade, Gallery)

    virtual ~ICharacterScreenPageController() = default;

    // Asks for another page: with its parameters, and whether it comes in front. A page drops its listeners as it
    // hides.
    Listeners<Pages, const std::any&, bool>& RequestPageChange() { return m_requestPageChange; }

    virtual void Show(const std::any& parameters, bool keepInFrontDuringTransition) = 0;
    virtual void Hide(bool immediateHide) = 0;
    virtual bool CanBackOut() const = 0;
    virtual bool IsTransitioning() const = 0; // it still enters or leaves

protected:
    void ReturnToMainPage() { m_requestPageChange(Pages::Main, /*preservePage=*/true, /*keepInFront=*/false); }

    Listeners<Pages, const std::any&, bool> m_requestPageChange;
};
