#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "run/RunObjectsTest.h"
#include "run/hud/display/HudBoostersDisplayer.h"
#include "run/hud/display/HudContent_BoostersKanvu.h"
#include "run/powerups/Boosters.h"
#include "run/rings/RingCountDisplay.h"

using enum PowerUpType;

namespace {

// Resolves a reference by name: to a component of the object with this name, or else to a new sprite.
class ObjectNames : public Loader {
    void LoadReference(void* field, const Shape& shape, const Authored& data) override {
        const Ref<Object> object = Scene::FindByName(data.text);
        if (!object) shape.setTarget(field, &Asset::Make<Sprite>(data.text));
        else std::ranges::find_if(object->Components(), [&](Component* part) { return shape.setTarget(field, part); });
    }
};

class RunDisplaysTest : public RunObjectsTest {
protected:
    void AddBoostersPanel() {
        m_panel.Add<Animator>();
        for (const char* name : {"A", "B", "C"}) {
            Object& slot = Object::Make(name, m_panel);
            slot.Add<Image>();
            slot.Add<Animator>();
        }
        Object& hud = Object::Make("Hud");
        hud.SetActive(false);
        ObjectNames().LoadFields(hud.Add<HudContent_BoostersKanvu>(),
                                 FromFlowText("{ boosterIcons: [combo, streak, spring, golden, score], "
                                              "boostersAnimator: Panel, boosterImages: [A, B, C], "
                                              "boosterAnimations: [A, B, C] }"));
        m_panel.Add<HudBoostersDisplayer>();
        hud.SetActive(true);
    }
    std::vector<std::string> IconsInARunWith(const std::vector<PowerUpType>& boosters) {
        Boosters::ClearActiveBoosters();
        for (const PowerUpType booster : boosters) {
            Give(booster, 1);
            Boosters::TryActivateBooster(booster);
        }
        Raise("OnNewGameStarted");
        RunFrames(3);
        EXPECT_FALSE(m_panel.Active()) << "before the rest of the HUD";
        Raise("OnHudVisible", true);
        RunFrames(3);

        std::vector<std::string> icons;
        for (const Ref<Object>& slot : m_panel.Children())
            if (slot->Active()) icons.push_back(slot->Get<Image>().OverrideSprite()->Name());
        return icons;
    }

    Object& m_panel = Object::Make("Panel");
};

TEST_F(RunDisplaysTest, ThePanelShowsEachRunsOwnBoosters) {
    using testing::ElementsAre;
    AddBoostersPanel();
    EXPECT_THAT(IconsInARunWith({Booster_SpringBonus, Booster_GoldenEnemy}), ElementsAre("spring", "golden"));
    EXPECT_THAT(IconsInARunWith({}), ElementsAre());
    EXPECT_THAT(IconsInARunWith({Booster_EnemyComboBonus}), ElementsAre("combo"));
}

TEST_F(RunDisplaysTest, ARingCountFollowsTheWalletThatItWasGiven) {
    RingStorage::AwardStarRings(7, "Test");
    Object& label = Object::Make("Label");
    const Text& text = label.Add<Text>();
    AddAuthored<RingCountDisplay>(label, "{ displayType: Held }");
    for (const int held : {0, 12}) {
        RingStorage::SetHeldRings(held);
        RunFrames(1);
        EXPECT_EQ(text.GetText(), std::to_string(held));
    }
}

}
