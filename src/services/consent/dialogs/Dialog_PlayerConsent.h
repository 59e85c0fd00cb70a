#pragma once
#include "services/consent/ConsentPage.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Rectangle;
class Text;
}
class QVButton;
class QVRadioButtonController;
class QVSlideAnimator;
class ToolTip;

// The pages on which the player answers the access flow; its parameter is the first. The VriskLegalPlugin turns them,
// and hears the answers as events. It leaves when access is granted.
class Dialog_PlayerConsent : public DialogRoot {
public:
    using State = ConsentPage;

    void SetState(State state);
    std::span<const State> History() const { return m_stateList; }
    bool OnBackButton() override;

    void Trigger_Privacy();
    void Trigger_TermsOfService();
    void Trigger_ConsentToPrivacyTerms();
    void Trigger_ImproveExperienceYes();
    void Trigger_ImproveExperienceNo();
    void Trigger_AdSelectionGeneric() { m_adConsentUseRestricted = true; }
    void Trigger_AdSelectionInterest() { m_adConsentUseRestricted = false; }
    void Trigger_AdSelectionSubmit();
    void Trigger_AdSelectionCancelled();
    void Trigger_ConfirmSubmit();
    void Trigger_ConfirmCancelled();

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;
    void BeforeHide() override;

private:
    // One page. The ids of its texts are the base with endings for the player's age and his country's rules.
    struct StateRoot {
        std::string Name;
        Ref<Rectangle> RootTransform;
        Ref<Text> TitleText, BodyText; // either may be left out
        std::string LocalisationBaseID;
        bool BodyLocPlatformSpecific = false;
        Ref<QVButton> BackButton;

        DESCRIBE(StateRoot, void, Name, RootTransform, TitleText, BodyText, LocalisationBaseID, BodyLocPlatformSpecific,
                 BackButton)
    };

    const StateRoot& Page(State state) const { return m_stateRoots.at(int(state)); }
    static void SetupStrings(const StateRoot& page);
    void UpdateCurrentStateRoot(State state);
    Routine AnimatePages(State newState, bool forwards);
    void OpenWebViewCallback(bool success, const std::string& url);
    void Event_LegalAccessGranted();

    // Authored
    std::array<StateRoot, int(State::COUNT)> m_stateRoots;
    Ref<ToolTip> m_noConnectionTooltip;
    Ref<QVRadioButtonController> m_advertRadioButtonController; // generic, then by interest
    Ref<QVSlideAnimator> m_rootSlider;                          // the end of its way out must close the dialog,
    Ref<QVPop> m_rootPop;                                       // or else the end of this one's
    bool m_animatePages = true;
    Curve m_pageAnimationCurve;
    float m_pageAnimationDuration = 1, m_offscreenPageOffset = 1; // seconds; widths of a page

    std::vector<State> m_stateList;
    std::optional<State> m_currentState;
    bool m_animatingPages = false, m_waitingForUrls = false, m_adConsentUseRestricted = false;

    DESCRIBE(Dialog_PlayerConsent, DialogRoot, m_stateRoots, m_noConnectionTooltip, m_advertRadioButtonController,
             m_rootSlider, m_rootPop, m_animatePages, m_pageAnimationCurve, m_pageAnimationDuration,
             m_offscreenPageOffset, Trigger_Privacy, Trigger_TermsOfService, Trigger_ConsentToPrivacyTerms,
             Trigger_ImproveExperienceYes, Trigger_ImproveExperienceNo, Trigger_AdSelectionGeneric,
             Trigger_AdSelectionInterest, Trigger_AdSelectionSubmit, Trigger_AdSelectionCancelled,
             Trigger_ConfirmSubmit, Trigger_ConfirmCancelled)
};
