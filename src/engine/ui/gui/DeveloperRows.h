#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/scene/Component.h"

namespace engine {

class ComboBox;

// A component's field or property that is shown in a row of a DeveloperPanel.
struct ShownMember {
    Value Read() const;

    Ref<Component> owner;
    std::string name;

    DESCRIBE(ShownMember, void, owner, name)
};
void LoadAuthored(ShownMember& member, const Authored& data, Loader& loader);

// Shows texts and buttons for one object on a DeveloperPanel. If the content files don't list them, it shows all simple
// fields and all Action_ and Trigger_ functions of the object's other components.
class DeveloperRows final : public Component {
public:
    // A row with only a `value` shows a text. If the callback `call` is set, the row is a button, or a switch if the
    // value is a bool.
    struct Row {
        std::string label;
        ShownMember labelFrom, value, colour, fontSize;
        CallbackList<> call;
        Ref<ComboBox> choice; // a drop-down list; if `call` is set, a button stands beside the list
        bool warns = false;   // a button for something that can't be undone; asks for a second tap

        DESCRIBE(Row, void, label, labelFrom, value, colour, fontSize, call, choice, warns)
    };

    const std::string& Heading() const { return m_heading; }
    void SetHeading(std::string heading) { m_heading = std::move(heading); }
    void SetUsable(bool usable) { m_usable = usable; }

    // Must be called inside a panel of the Gui.
    void Draw();

protected:
    void OnCreate() override;
    void OnDisable() override { m_askingRow = nullptr; }

private:
    void ListMembersOf(Component& component);
    void DrawButtons(std::span<Row> rows);

    std::string m_heading; // title above the DeveloperRows of this object and its children
    std::vector<Row> m_rows;
    int m_buttonsInARow = 2;

    bool m_usable = true;
    const Row* m_askingRow = nullptr;

    DESCRIBE(DeveloperRows, Component, m_heading, m_rows, m_buttonsInARow)
};

}
