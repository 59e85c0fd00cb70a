#pragma once
#include "common/localisation/Strings.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class ScrollView;
}
class LocalisedUIString;

// Shows a text or a yes/no question from an outside service, such as the publisher's privacy policy. Lies above all
// screens and dialogs. Lives in the interface scene.
class ServicePanel : public DialogRoot {
public:
    struct Content {
        Strings title = Strings::NONE, body = Strings::NONE;
        Callback<void()> onYes, onNo; // set both for a question; closing the panel without an answer means no
    };
    static constexpr std::string_view PanelIdentifier = "Service Panel";

    static void Display(const Content& content);
    void Close() override;

    void Action_Yes() { m_answer = m_content.onYes; }

protected:
    void AfterHide() override { std::exchange(m_answer, {})(); }

private:
    Ref<LocalisedUIString> m_title, m_body;
    Ref<ScrollView> m_scrollView;
    Ref<Object> m_answerButtons;

    Content m_content;
    Callback<void()> m_answer; // called when the panel has been hidden

    DESCRIBE(ServicePanel, DialogRoot, m_title, m_body, m_scrollView, m_answerButtons, Action_Yes)
};
