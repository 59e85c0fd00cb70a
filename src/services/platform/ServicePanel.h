#pragma once
#include "common/localisation/Strings.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class ScrollView;
}
class LocalisedUIString;

// What an outside service shows in place of a screen of its own: a text to read, or a question. It lies above all
// screens and dialogs, and does not wait in their queue. Lives in the interface scene.
class ServicePanel : public DialogRoot {
public:
    struct Content {
        Strings title = Strings::NONE, body = Strings::NONE;
        Callback<void()> onYes, onNo; // a question has both; leaving it in any other way means no
    };
    static constexpr std::string_view PanelIdentifier = "Service Panel";

    static void Display(const Content& content);
    void Close() override;

    void Action_Yes() { m_answer = m_content.onYes; }

protected:
    void AfterHide() override { std::exchange(m_answer, {})(); }

private:
    // Authored
    Ref<LocalisedUIString> m_title, m_body;
    Ref<ScrollView> m_scrollView;
    Ref<Object> m_answerButtons;

    Content m_content;
    Callback<void()> m_answer; // given once the panel has gone

    DESCRIBE(ServicePanel, DialogRoot, m_title, m_body, m_scrollView, m_answerButtons, Action_Yes)
};
