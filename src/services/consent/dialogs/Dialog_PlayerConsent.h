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

// Asks for the player's consent to the privacy terms and to personalised adverts, with one page for each question. The
// VriskLegalPlugin opens the pages, and receives the answers as events.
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
    // If `parameters` contains a ConsentPage, the dialog begins with that page.
    void BeforeShow(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;
    void BeforeHide() override;

private:
    // A page of the dialog. The ids of its texts are LocalisationBaseID, "_TITLE" or "_BODY", and suffixes for the
    // player's age group and country.
    struct StateRoot {
        std::string Name;
        Ref<Rectangle> RootTransform;
        Ref<Text> TitleText, BodyText; // may be null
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

    std::array<StateRoot, int(State::COUNT)> m_stateRoots;
    Ref<ToolTip> m_noConnectionTooltip;
    // First button: generic adverts. Second button: personalised adverts.
    Ref<QVRadioButtonController> m_advertRadioButtonController;
    // Slides the dialog off the screen when the player has answered all questions. In the content files, the slider's
    // `onFinished` must call Close.
    Ref<QVSlideAnimator> m_rootSlider;
    // Lets the dialog shrink and disappear when the player has answered all questions. If m_rootSlider is set, the
    // dialog slides off the screen instead of shrinking.
    Ref<QVPop> m_rootPop;
    bool m_animatePages = true;
    Curve m_pageAnimationCurve;
    float m_pageAnimationDuration = 1, m_offscreenPageOffset = 1; // duration in seconds, offset in page widths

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
