#pragma once
#include "progress/liveevents/EventEffect.h"
#include "shell/stacks/PrefabContentScreen.h"

class DialogPanel;
class QVButton;

// At the root of an interstitial's template. All else in it is the event's own business.
class DialogContent_ServerInterstitial : public Component, public IPrefabContentInteractionHandler {
public:
    bool OnBackButton() override;
    void SetCloseAction(Callback<void()> close) override { m_closeAction = close; }
    void Action_Close() { m_closeAction(); }

private:
    Ref<QVButton> m_closeButton; // authored
    Callback<void()> m_closeAction;

    DESCRIBE(DialogContent_ServerInterstitial, Component, m_closeButton, Action_Close)
};

// Shows a template from the bundle of a live event.
class Dialog_ServerInterstitial : public PrefabContentDialog<DialogContent_ServerInterstitial> {
public:
    static constexpr std::string_view DialogId = "Server Interstitial Dialog";
    struct Parameters {
        Ref<Object> content;
        EventBundleHold bundle; // the event may close while its dialog is open
    };

protected:
    void InstantiateContent(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    Ref<DialogPanel> m_panel; // authored; it pops out before the dialog closes
    EventBundleHold m_bundle;

    DESCRIBE(Dialog_ServerInterstitial, DialogRoot, m_contentRoot, m_panel)
};
