/*
 * Checks content and classes for faults that would otherwise show up during play. The first test
 * builds a few small YAML files with MistakesIn and compares the mistakes, in their order, by
 * file, line and name. The second builds nothing: it walks over the types that engine::Type lists
 * and compares the operations they offer.
 */
#include "engine/base/Type.h"
#include "tools/content/MistakesIn.h"
#include <gmock/gmock.h>

using testing::ContainsRegex, testing::ElementsAre;

TEST(GameRules, RefuseWhatWouldStopThePlayerLater) {
    const std::map<std::string, std::string> content{
        {"bundles.yaml", "package: [.]"},
        {"settings.yaml", "{}"},
        {"pages.yaml", R"(assets:
  open: { components: [MenuRoot: { enumID: menu_stats }] }
  lost: { components: [MenuRoot: {}] }
  mute: { components: [DialogRoot: {}] })"},
        {"store.yaml", R"(components:
- StoreContent:
    stockList: [{ identifier: Ring Prize, supportedPlatforms: [google] }, { identifier: Apple, supportedPlatforms: [ios] }])"},
        {"wheel.yaml", R"(components:
- WheelOfFortuneRewards:
    BoosterBundleID: Bundle
    normalRewards: [{ id: ring_prize }, { id: Apple }]
    jackpotRewards: [{ id: Bundle }, { id: Ring Price }])"},
    };
    // Good entries stand beside bad ones and must cause no mistake: ring_prize matches the stocked
    // Ring Prize, and Bundle is the BoosterBundleID. Apple is stocked for ios alone, so it is
    // refused.
    EXPECT_THAT(MistakesIn(content),
                ElementsAre(ContainsRegex("pages.yaml:3: .*MenuEnums"), ContainsRegex("pages.yaml:4: identifier"),
                            ContainsRegex("wheel.yaml:4: .*\"Apple\""),
                            ContainsRegex("wheel.yaml:5: .*\"Ring Price\"")));
}

// A downloaded clip calls an operation by name, on every component that has such an operation. So either all
// downloadable classes with this operation offer it, or none of them does.
TEST(GameRules, DownloadableClassesOfferAnOperationTogetherOrNotAtAll) {
    const auto offers = [](std::string_view operation) {
        return [operation](const engine::Type* type) { return type->Offers(operation); };
    };
    // Inherited operations count too, hence the walk along base. A type that is not downloadable
    // starts with null and is skipped.
    for (const engine::Type* type : engine::Type::All())
        for (const engine::Type* part = type->IsDownloadable() ? type : nullptr; part; part = part->base)
            for (const engine::Member& member : part->members)
                if (!member.IsField() && std::ranges::any_of(engine::Type::All(), offers(member.name)))
                    EXPECT_TRUE(type->Offers(member.name)) << type->name << " " << member.name;
}
