#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/scene/Object.h"
#include "engine/ui/gui/Gui.h"

namespace engine {

// A window with tabs for developers' tools. Each child of the panel's object is a tab. The tab shows the DeveloperRows
// on the child itself and on all objects below it. Only the open tab is an active object.
class DeveloperPanel final : public Component {
public:
    void ShowTab(int index);
    void ScrollToEnd() { m_scrollPosition.y = Gui::end; }

protected:
    void OnCreate() override;

private:
    void Draw();
    void DrawHead();

    std::string m_title;
    CallbackList<> m_onClose;

    int m_tab = 0;
    Vector2 m_scrollPosition;

    DESCRIBE(DeveloperPanel, Component, m_title, m_onClose)
};

}
