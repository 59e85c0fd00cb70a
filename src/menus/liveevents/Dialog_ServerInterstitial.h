#pragma once
#include "progress/liveevents/EventEffect.h"
#include "shell/stacks/PrefabContentScreen.h"

class DialogPanel;
class QVButton;

// The root component of the template that Dialog_ServerInterstitial shows. The template is in the bundle of a live
// event.
class DialogContent_ServerInterstitial : public Component, public IPrefabContentInteractionHandler {
public:
    bool OnBackButton() override;
    void SetCloseAction(Callback<void()> close) override { m_closeAction = close; }
    void Action_Close() { m_closeAction(); }

private:
    Ref<QVButton> m_closeButton;
    Callback<void()> m_closeAction;

    DESCRIBE(DialogContent_ServerInterstitial, Component, m_closeButton, Action_Close)
};

// A dialog that a live event shows once on a certain page, such as the main menu. Its content comes from the event's
// bundle.
class Dialog_ServerInterstitial : public PrefabContentDialog<DialogContent_ServerInterstitial> {
public:
    static constexpr std::string_view DialogId = "Server Interstitial Dialog";
    struct Parameters {
        Ref<Object> content;
        EventBundleHold bundle; // keeps the bundle loaded if the event closes while the dialog is open
    };

protected:
    void InstantiateContent(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    Ref<DialogPanel> m_panel; // animates out before the dialog closes
    EventBundleHold m_bundle;

    DESCRIBE(Dialog_ServerInterstitial, DialogRoot, m_contentRoot, m_panel)
};
