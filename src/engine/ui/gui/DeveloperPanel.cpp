/*
 * Shows a window with a title, a close button, tabs and the rows of the open tab. OnCreate()
 * registers Draw() with the Gui and opens the first tab. ShowTab() makes one child active and the
 * others inactive, and DrawTree() walks down from that child, drawing each object's rows before
 * those of its children.
 */
#include "engine/ui/gui/DeveloperPanel.h"
#include "engine/ui/gui/DeveloperRows.h"

namespace engine {

REGISTER_TYPE(DeveloperPanel);

namespace {

constexpr float margin = 20, widest = 640, closeWidth = 72;

// Draws the DeveloperRows of an object and of all objects below it in the hierarchy. Skips objects that are inactive or
// marked for destruction.
void DrawTree(Ref<Object> object) {
    if (!object || !object->Active() || object->MarkedToGo()) return;
    const Ref<DeveloperRows> rows = object->Find<DeveloperRows>();
    // Lives until the function ends, so the card also surrounds the rows of the children.
    std::optional<Gui::Card> card;
    if (rows && !rows->Heading().empty()) {
        card.emplace();
        Gui::Label(rows->Heading(), {.fontSize = 14, .colour = Gui::Palette::on});
    }
    const auto children = object->Children();
    if (rows && rows->Active()) rows->Draw();
    for (const Ref<Object>& child : children) DrawTree(child);
}

}

void DeveloperPanel::OnCreate() {
    Gui::Add(*this, Bind<&DeveloperPanel::Draw>(this));
    ShowTab(0);
}

void DeveloperPanel::ShowTab(int index) {
    m_tab = index;
    m_scrollPosition = {};
    for (const Ref<Object>& tab : GetObject().Children()) tab->SetActive(tab->SiblingIndex() == index);
}

void DeveloperPanel::Draw() {
    const Rect safe = Gui::SafeArea();
    // A safe area 390 wide gives 350, one 1000 wide gives 640.
    const float width = std::min(safe.width - 2 * margin, widest);
    const Gui::Sheet sheet(m_title, {safe.Centre().x - width / 2, safe.y + margin, width, safe.height - 2 * margin});
    DrawHead();
    // Each tab has its own name here, so ImGui keeps their scroll states apart.
    const Gui::Scrolled scrolled(std::to_string(m_tab), m_scrollPosition);
    DrawTree(GetObject().Child(m_tab));
}

void DeveloperPanel::DrawHead() {
    {
        const Gui::SideBySide row;
        Gui::Label(m_title, {.fontSize = 20, .size = {Gui::Room() - closeWidth - Gui::spacing, 0}});
        if (Gui::Button("Close", Gui::Skin().button.WithWidth(closeWidth))) m_onClose();
    }
    std::vector<std::string> names;
    for (const Ref<Object>& tab : GetObject().Children()) names.push_back(tab->Name());
    if (names.size() < 2) return;
    if (int tab = m_tab; Gui::Pages(tab, names, Gui::Skin().button.WithWidth(Gui::Share(int(names.size())))))
        ShowTab(tab);
}

}
