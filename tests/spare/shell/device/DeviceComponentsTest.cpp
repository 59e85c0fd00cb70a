/*
 * Checks that two switch components deactivate the objects they refer to when told to hide them.
 */
#include "spare/shell/device/DeviceComponents.h"
#include "support/CoreTest.h"

using DeviceComponentsTest = CoreTest;

TEST_F(DeviceComponentsTest, SwitchesHideTheirObjects) {
    Object &dock = Object::Make("Dock"), &rings = Object::Make("Rings");
    // The fields are filled by name through FindMember, so renaming one in its component breaks
    // this test.
    auto& several = Object::Make("Switch").Add<ExecuteOn_SetActiveObjects>();
    *static_cast<std::vector<Ref<Object>>*>(FindMember(several, "gameObjects").Field()) = {dock};
    several.SetObjectsActive(false);
    auto& one = Object::Make("Switch").Add<ShopRingSectionVisibility>();
    *static_cast<Ref<Object>*>(FindMember(one, "gameObjectToDisable").Field()) = rings;
    one.Show(false);
    EXPECT_FALSE(dock.Active() || rings.Active());
}
