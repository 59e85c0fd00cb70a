#include "common/saves/PropertyStore.h"
#include "engine/ui/Text.h"
#include "menus/store/StoreEntryController.h"
#include "progress/store/StoreTest.h"
#include "shell/stacks/MenuRoot.h"

namespace {

using enum MenuEnums;

constexpr GameServerAPI::EventEffectStoreGlobalModifier halfPrice{
    .ringMultiplier = 1, .korvexMultiplier = 1, .gemMultiplier = 1, .playerCostsMultiplier = 0.5f};

class PricesTest : public StoreTest {
protected:
    // Returns the text on an object: "Bar/Button" is the child "Button" of "Bar".
    static std::string TextOn(std::string_view path) {
        const auto slash = path.find('/');
        Ref<Object> shown = Scene::FindByName(path.substr(0, slash));
        if (shown && slash != path.npos) shown = shown->FindChild(path.substr(slash + 1));
        return shown ? shown->FindBelow<Text>()->GetText() : "nothing";
    }
    // Returns the text on the button for a paid spin, which is hidden behind the button for a free one.
    static std::string TextOnPaidSpin() {
        Object& page = MenuStack::Instance().GetMenuPage(menu_rewards)->GetObject();
        return page.FindChild("SafeZone/Content/Controls/Spins/PaidSpinButton/Face/Label")->Get<Text>().GetText();
    }
    static std::string TextOnCard() {
        for (const Ref<StoreEntryController>& card : Scene::FindAll<StoreEntryController>())
            if (card->GetStoreEntry() == &Entry("Rings Small"))
                return card->GetObject().FindChild("Price")->FindBelow<Text>()->GetText();
        return "nothing";
    }
};

// While each page is open, a sale begins, another save is loaded, and the sale ends.
TEST_F(PricesTest, WhatStandsOnAButtonIsWhatIsTaken) {
    Fill({.rings = 5000, .stars = 50});
    const struct {
        MenuEnums page;
        const char* way; // touches that lead from the page to the button
        std::string_view entry;
        std::function<std::string()> shown;
    } places[] = {
        {menu_store_rings, "", "Rings Small", &TextOnCard},
        {menu_boosters, "", "booster_spring_bonus", [] { return TextOn("Price"); }},
        {menu_character_screen, "", "Zolt Magnet Upgrade", [] { return TextOn("MagnetBar/Buy"); }},
        {menu_character_screen, "tap MagnetBar", "Zolt Magnet Upgrade", [] { return TextOn("BuyUpgrade"); }},
        {menu_rewards, "", "Wheel Spin", &TextOnPaidSpin},
    };
    for (const auto& [page, way, entry, shown] : places) {
        GoTo(page);
        RunSeconds(3);
        Play(way);
        RunSeconds(1);
        const auto price = [&] { return StoreUtils::GetItemCost(Entry(entry)); };
        const int before = price();
        EXPECT_EQ(shown(), std::to_string(before)) << entry;

        StartEvent({"sale", {halfPrice}});
        PropertyStore::ProcessSaveString(PropertyStore::GetSaveContentsString());
        EXPECT_EQ(price(), (before + 1) / 2) << entry;
        EXPECT_EQ(shown(), std::to_string(price())) << entry;

        RemoveEvent("sale");
        EXPECT_EQ(price(), before) << entry;
        EXPECT_EQ(shown(), std::to_string(before)) << entry;
    }
}

TEST_F(PricesTest, MissingGemsCostWhatTheirDialogSays) {
    for (const auto& [isOnSale, price] : {std::pair(false, 15), {true, 8}}) {
        Fill({.stars = 50});
        GemStorage::Instance()->SpendGems(10, "Test", "", {});
        RunSeconds(0.5);
        if (isOnSale) StartEvent({"sale", {halfPrice}}); // while the dialog is open
        EXPECT_EQ(TextOn("Confirm"), std::to_string(price));
        Play("tap Confirm");
        EXPECT_EQ(Has().stars, 50 - price);
        RunSeconds(1);
    }
}

}
