// The rules for animal friends, builder sites and their happiness.
#include "content/Check.h"
#include "menus/builder/BuilderLocation.h"
#include "menus/builder/BuilderPin.h"
#include "menus/builder/BuilderPinManager.h"
#include "menus/builder/animals/AnimalFriendBuilder.h"
#include "progress/animals/AnimalFriendData.h"
#include "progress/zones/HappinessSystemDataSO.h"
#include "run/track/generation/TrackGenerator.h"

namespace content {
namespace {

// The subject applies its own rules and collects the mistakes; this only passes them on. The
// `auto` parameter lets the three checks below share it, as each type has a Validate that takes an
// AnimationMistakes.
void Validate(const auto& subject, Findings& findings) {
    AnimationMistakes mistakes;
    subject.Validate(mistakes);
    for (const std::string& mistake : mistakes) findings.Mistake(mistake);
}

const Check animals(+[](const AnimalFriendData& data, Findings& findings) { Validate(data.Animation(), findings); });
const Check overrides(+[](const AnimalFriendOverriddenAnimation& set, Findings& findings) { Validate(set, findings); });
const Check placements(+[](const AnimalFriendBuilder& place, Findings& findings) { Validate(place, findings); });

const Check happiness(+[](const HappinessSystemDataSO& data, Findings& findings) {
    if (std::ssize(data.Zones()) != TrackGenerator::GetZoneCount())
        findings.Mistake(
            fmt::format("there must be one entry for each of the {} zones", TrackGenerator::GetZoneCount()));
    for (const BuilderHappiness& zone : data.Zones()) {
        if (zone.MaxHappiness() <= 0) findings.Mistake("the maximum happiness must be above 0");
        // The comparison relies on the order of Reward::Prize: it rejects Cards and whatever is
        // declared after it. A new prize must be placed with this in mind.
        for (const HappinessReward& step : zone.Rewards())
            if (step.Type() >= Reward::Prize::Cards) findings.Mistake("a step of the ladder cannot pay cards");
    }
});

// The conditions are tested independently, so one pin can produce several findings. Each names the
// pin's path to tell the pins of a site apart.
void CheckPin(const BuilderPin& pin, Findings& findings) {
    // The text completes a sentence that begins with the pin, so it has to start with a verb.
    const auto require = [&](bool holds, std::string_view text) {
        if (!holds) findings.Mistake("builderPins", fmt::format("the pin \"{}\" {}", pin.GetObject().Path(), text));
    };
    require(bool(pin.GetBuilderLocation()), "has no builder location");
    require(pin.VariantCount() > 0, "has no variant");
    for (const BuildVariant& variant : pin.Variants()) {
        require(variant.object && variant.gemCost > 0, "has a variant without an object or a price");
        // A pin with a single variant may lack the picture; it is required once there are several.
        require(variant.buildPaneSprite || !pin.HasMultipleVariants(), "has a variant without a picture");
    }
    // Inactive objects count too, so an animal that is switched off in the template still
    // satisfies the rule.
    require(bool(pin.GetObject().FindBelow<AnimalFriendBuilder>(Include::Inactive)),
            "has no animal, so it brings no happiness");
}

// A missing pin is reported here and never reaches CheckPin, which takes a reference. It still
// counts in the number of pins below.
const Check sites(+[](const BuilderPinManager& site, Findings& findings) {
    for (const Ref<BuilderPin>& pin : site.Pins()) {
        if (pin) CheckPin(*pin, findings);
        else findings.Mistake("builderPins", "a pin is missing");
    }
    // Each pin adds the same whole number of happiness points, so the zone's maximum must be a multiple of the number
    // of pins.
    for (const Ref<Asset>& asset : Asset::All()) {
        const Ref<HappinessSystemDataSO> data = asset.As<HappinessSystemDataSO>();
        // These tests must come before the division: without pins, the remainder would be a
        // division by zero. The cast turns a negative zone into a huge number, so one comparison
        // rejects both ends of the range.
        if (!data || site.Pins().empty() || std::size_t(site.Zone()) >= data->Zones().size()) continue;
        // With a maximum of 100, 4 pins give 25 points each and pass. With 3 pins, 100 % 3 is 1,
        // so the mistake is reported.
        if (data->GetMaxHappiness(site.Zone()) % std::ssize(site.Pins()) != 0)
            findings.Mistake("builderPins", "their number must divide the zone's happiness, or it is never reached");
    }
});

}
}
