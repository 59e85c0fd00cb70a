#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/scene/Component.h"

namespace engine {

class ComboBox;

// A described field or property that a row shows. Authored by its name: the nearest on the holder's object or above.
struct ShownMember {
    Value Read() const;

    Ref<Component> owner;
    std::string name;

    DESCRIBE(ShownMember, void, owner, name)
};
void LoadAuthored(ShownMember& member, const Authored& data, Loader& loader);

// What its object looks like on a DeveloperPanel. Without authored rows it shows the other components of its object as
// they describe themselves: plain fields as texts, Action_ and Trigger_ operations as buttons.
class DeveloperRows final : public Component {
public:
    // Its parts decide what it is: a flag with a call is a switch, a call alone a button, a value alone a text.
    struct Row {
        std::string label;
        ShownMember labelFrom, value, colour, fontSize;
        CallbackList<> call;
        Ref<ComboBox> choice; // with a call beside it, its label is that of a button
        bool warns = false;   // a button that does what cannot be undone, and asks for a second tap

        DESCRIBE(Row, void, label, labelFrom, value, colour, fontSize, call, choice, warns)
    };

    const std::string& Heading() const { return m_heading; }
    void SetHeading(std::string heading) { m_heading = std::move(heading); }
    void SetUsable(bool usable) { m_usable = usable; }

    // Inside a panel of the GUI.
    void Draw();

protected:
    void OnCreate() override;
    void OnDisable() override { m_askingRow = nullptr; }

private:
    void ListMembersOf(Component& component);
    void DrawButtons(std::span<Row> rows);

    // Authored
    std::string m_heading; // with one, its rows and all below its object stand together on a card
    std::vector<Row> m_rows;
    int m_buttonsInARow = 2;

    bool m_usable = true;
    const Row* m_askingRow = nullptr;

    DESCRIBE(DeveloperRows, Component, m_heading, m_rows, m_buttonsInARow)
};

}
