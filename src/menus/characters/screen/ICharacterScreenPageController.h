#pragma once
#include "core/Engine.h"
#include <any>

// Interface of the three sub-pages of the character screen. MenuCharacterScreen switches between them.
class ICharacterScreenPageController {
public:
    ENUMERATION(Pages, Main, Upgrade, Gallery)

    virtual ~ICharacterScreenPageController() = default;

    // Notifies listeners when this page wants to open another one; the bool tells whether to draw that page in front.
    // Removes all listeners when this page hides.
    Listeners<Pages, const std::any&, bool>& RequestPageChange() { return m_requestPageChange; }

    virtual void Show(const std::any& parameters, bool keepInFrontDuringTransition) = 0;
    virtual void Hide(bool immediateHide) = 0;
    virtual bool CanBackOut() const = 0;
    virtual bool IsTransitioning() const = 0; // true while the page enters or leaves

protected:
    void ReturnToMainPage() { m_requestPageChange(Pages::Main, /*preservePage=*/true, /*keepInFront=*/false); }

    Listeners<Pages, const std::any&, bool> m_requestPageChange;
};
