#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/scene/Object.h"
#include "engine/ui/gui/Gui.h"

namespace engine {

// Shows developers' components without a drawn screen, while it is active. Each child of its object is a tab of that
// name, on which stand the DeveloperRows on and below that child. Only the tab that is shown is active.
class DeveloperPanel final : public Component {
public:
    void ShowTab(int index);
    void ScrollToEnd() { m_scrollPosition.y = Gui::end; }

protected:
    void OnCreate() override;

private:
    void Draw();
    void DrawHead();

    // Authored
    std::string m_title;
    CallbackList<> m_onClose;

    int m_tab = 0;
    Vector2 m_scrollPosition;

    DESCRIBE(DeveloperPanel, Component, m_title, m_onClose)
};

}
