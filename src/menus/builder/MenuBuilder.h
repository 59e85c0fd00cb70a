#pragma once

#include "progress/store/StorePurchases.h"
#include "progress/tutorial/FTUEManager.h"
#include "shell/stacks/MenuRoot.h"

namespace engine {
class Rectangle;
}
class BuilderPin;
class BuilderPinManager_UI;
class QVButton;

// The page on which the player builds on the selected zone's site. Shows the pins and the happiness bar, and guides a
// new player to the first build.
class MenuBuilder : public MenuRoot {
public:
    bool OnBackButton() override;
    void Action_BackPressed();
    void SetBackButtonActive(bool active); // the next UpdateBackButton() overrides this

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void Listen();
    Routine IntroduceFirstBuild();
    Routine Welcome();
    Routine ShowPins();
    Routine Leave();
    void ShowHappinessBar(bool wanted);
    void UpdateBackButton();
    void PointAtBackButton();

    void Event_OnStorePurchaseStarted(const StoreEntry* entry);
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);
    void Event_FTUEPhaseActivated(FTUEPhase phase);
    void Event_FTUEPhaseCompleted(FTUEPhase phase);
    void Event_OnBuilderPinsShow();
    void Event_OnBuilderPinSelected(Ref<BuilderPin>);
    void Event_OnBuilderPinExpanded(Ref<BuilderPin>) { m_pinExpanded = true; }
    void Event_OnBuilderPinDeselected(Ref<BuilderPin>) { m_pinSelected = m_pinExpanded = false; }
    void Event_BuilderPinCompleted(Ref<BuilderPin>);
    void Event_FtueFirstBuildSequenceCompleted();
    void Event_ZoneChangeCompleted();
    void Event_CarouselZoneChanged() { ShowHappinessBar(false); }

    Ref<BuilderPinManager_UI> m_builderUI_PinManager;
    Ref<Object> m_happinessBar;
    Ref<QVButton> m_backButton;
    Ref<Rectangle> m_ftuePointerBackTarget;
    float m_delayBeforeShow = 0.3f, m_delayBeforeHappinessBar = 0.25f;
    float m_delayBeforeDialog = 0.5f, m_delayBeforePinHighlight = 1.85f;

    Ref<Running> m_leaving;
    bool m_inFTUE = false, m_requireBackPointer = false;
    bool m_processingPurchase = false, m_buildInProgress = false;
    bool m_pinSelected = false, m_pinExpanded = true;

    DESCRIBE(MenuBuilder, MenuRoot, m_builderUI_PinManager, m_happinessBar, m_backButton, m_ftuePointerBackTarget,
             m_delayBeforeShow, m_delayBeforeHappinessBar, m_delayBeforeDialog, m_delayBeforePinHighlight,
             Action_BackPressed, SetBackButtonActive)
};
