#include "core/systems/MonoSingleton.h"
#include "core/systems/ProcessManager.h"
#include "support/CoreTest.h"

using testing::ElementsAre;

class Table : public MonoSingleton<Table> {
    DESCRIBE(Table, MonoSingleton<Table>)
};
REGISTER_TYPE(Table);

class RoundTable : public Table {
    DESCRIBE(RoundTable, Table)
};
REGISTER_TYPE(RoundTable);

using MonoSingletonTest = CoreTest;

TEST_F(MonoSingletonTest, ASecondOneIsReportedAndGoesAlsoWhenItIsOfADerivedClass) {
    Scene::Open("s_hall").Wake();
    const Ref<Table> first = Make<RoundTable>("First");
    EXPECT_TRUE(ProcessManager::IsSystemValid<RoundTable>());

    const ExpectedErrors errors;
    const Ref<Table> second = Object::Make("Second", Object::Make("Shelf")).Add<RoundTable>();
    RunFrames(1);
    EXPECT_THAT(errors.Texts(),
                ElementsAre("Duplicate singletons found of type: Table,\nExisting object: First, First (Object), "
                            "existing object parent: null, found in scene: s_hall\n New object : Second, Second "
                            "(Object), new object parent: Shelf, found in scene: s_hall",
                            "Destroying New Object: Second"));
    EXPECT_FALSE(second);
    EXPECT_EQ(Table::Instance(), first);
}

TEST_F(MonoSingletonTest, MakesRoomForTheNextWhenItGoes) {
    const SystemRef<Table> handle;
    const Ref<Running> waiting = QVCore::Instance()->StartRoutine(Table::WaitOnInstance());
    RunFrames(1);
    EXPECT_TRUE(waiting);

    Make<Table>().DestroyInstance();
    EXPECT_TRUE(Table::IsNull());
    EXPECT_TRUE(handle.IsNull());

    const Ref<Table> next = Make<Table>();
    RunFrames(1);
    EXPECT_EQ(handle.Get(), next);
    EXPECT_FALSE(waiting);
}
