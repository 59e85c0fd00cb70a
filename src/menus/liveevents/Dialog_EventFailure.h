#pragma once
#include "shell/stacks/DialogRoot.h"

namespace engine {
class RawImage;
class Text;
class Texture;
}

// Tells the player that a live event has ended before its goal was reached.
class Dialog_EventFailure : public DialogRoot {
public:
    static constexpr std::string_view dialog_identifier = "event_failure";

    struct EventData {
        std::string m_titleText, m_failureText;
        Ref<Texture> m_eventImage;
        Callback<void()> m_onHideComplete;
        std::shared_ptr<const void> m_bundleHold; // keeps the picture loaded if the event closes before the dialog
    };

    // If the dialog is already shown, replaces its content with the new data.
    static void ShowEventDialog(EventData data);
    static bool IsEventFailureShowing();

protected:
    void BeforeShow(const std::any& parameters) override { ProvideContext(std::any_cast<EventData>(&parameters)); }
    void AfterHide() override { std::exchange(m_eventData, {}).m_onHideComplete(); }

private:
    void ProvideContext(const EventData* data);

    Ref<Text> m_title, m_body;
    Ref<RawImage> m_image;

    EventData m_eventData;

    DESCRIBE(Dialog_EventFailure, DialogRoot, m_title, m_body, m_image)
};
