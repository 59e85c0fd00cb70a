/*
 * Checks the developer panel by tapping its labels as a user would. A small component offers two
 * described operations, which rows show either by themselves or from an authored list. The panel
 * makes tabs of its child objects, and the tests look at the component's fields to see what a tap
 * has done.
 */
#include "engine/ui/gui/DeveloperPanel.h"
#include "engine/ui/gui/DeveloperRows.h"
#include "support/FlowText.h"
#include "support/GuiTest.h"

namespace {

class Gate : public Component {
public:
    void Action_OpenWide() { isOpen = !isOpen; }
    void Trigger_DEV_Break() { ++breaks; }

    bool isOpen = false;
    int breaks = 0;

    DESCRIBE(Gate, Component, isOpen, breaks, Action_OpenWide, Trigger_DEV_Break)
};
REGISTER_TYPE(Gate);

class Panels : public GuiTest {
protected:
    Panels() {
        // Kept inactive so that a test can add rows and further tabs before the panel starts.
        m_panel.SetActive(false);
        AddAuthored<DeveloperPanel>(m_panel, "{ title: Gates }");
    }

    Object& m_panel = Object::Make("Panel");
    Gate& m_gate = Object::Make("First", m_panel).Add<Gate>();
};

TEST_F(Panels, ListDescribedOperationsByThemselves) {
    m_gate.GetObject().Add<DeveloperRows>();
    m_panel.SetActive(true);
    // The labels are derived from the method names, without their prefixes.
    Play("tap Open wide \n tap Break");
    EXPECT_TRUE(m_gate.isOpen);
    EXPECT_EQ(m_gate.breaks, 1);
}

TEST_F(Panels, AWarningAsksTwiceAndOnlyTheShownTabIsActive) {
    AddAuthored<DeveloperRows>(m_gate.GetObject(), "{ rows: [{ label: Open, value: isOpen, call: Action_OpenWide }, { "
                                                   "label: Break, call: Trigger_DEV_Break, warns: true }] }");
    Object::Make("Second", m_panel);
    m_panel.SetActive(true);
    Play("tap Open \n tap Break \n tap Second");
    EXPECT_TRUE(m_gate.isOpen);
    EXPECT_FALSE(m_gate.Active());
    // The earlier tap on Break only asked. After a change of tabs it asks anew, so nothing has run
    // until the question itself is tapped.
    Play("tap First \n tap Break");
    EXPECT_EQ(m_gate.breaks, 0);
    Tap("Really?");
    EXPECT_EQ(m_gate.breaks, 1);
    // No described field is called isOpem, so adding the rows already fails.
    EXPECT_ANY_THROW(AddAuthored<DeveloperRows>(m_gate.GetObject(), "{ rows: [{ value: isOpem }] }"));
}

}
