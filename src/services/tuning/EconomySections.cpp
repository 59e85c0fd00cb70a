/*
 * Answers yes-or-no and price questions from the economy settings: memory for ad quality,
 * offerwall locations, revives and plausible resource changes. The Derive methods build the
 * display conditions from a server message, and the const methods evaluate those conditions or
 * compare plain fields. Where no condition or limit applies, the answer is yes.
 */
#include "services/tuning/EconomySections.h"
#include "common/messages/schema/EconomyMessages.h"
#include "core/Engine.h"
#include "engine/device/Device.h"

using namespace GameServerAPI;

bool GameData_Advertisements::CanUseAdQuality() const { return Device::memory() >= adQualityMinimumMemoryMB; }

bool GameData_Offerwall::Evaluate(Location location) const {
    const auto found = m_locationConditionalHandlers.find(location);
    // Conditions that give no result count as fulfilled too.
    return found == m_locationConditionalHandlers.end() || found->second.Evaluate().value_or(true);
}

// Creates the display conditions for each location of the offerwall. If a location has conditions in several
// placements, the first ones count.
void GameData_Offerwall::Derive(const GameDataOfferwall& message) {
    for (auto& [location, conditions] : m_locationConditionalHandlers) conditions.Shutdown();
    m_locationConditionalHandlers.clear();
    for (const GameDataOfferwallPlacement* placement : PresentIn(message.offerwallPlacements)) {
        // Such a placement doesn't claim its location, so a later one can still supply the
        // conditions.
        if (!placement->displayConditions) continue;
        const auto [entry, isFirst] = m_locationConditionalHandlers.try_emplace(placement->placementLocation);
        if (isFirst)
            entry->second.Replace(placement->displayConditions,
                                  "OfferwallConditionalPlacement:" + ToText(entry->first));
    }
}

int GameData_Revive::GetReviveCostKorvex(int reviveCounter) const {
    const int listed = int(reviveCostSequenceKorvex.size());
    if (listed == 0 || reviveCounter < 0) return 0;
    // With the prices 1, 2, 4 and multiplier 2, counter 2 costs 4 and counter 4 costs 2^(4 - 3 +
    // 1) * 4 = 16.
    const double price = reviveCounter < listed
                             ? double(reviveCostSequenceKorvex[reviveCounter])
                             : Round(std::pow(reviveCostKorvexMultiplier, float(reviveCounter - listed + 1)) *
                                     float(reviveCostSequenceKorvex.back()));
    const int cap = reviveCostCapKorvex < 0 ? std::numeric_limits<int>::max() : reviveCostCapKorvex;
    // A price above the cap isn't lowered to it: 16 with a cap of 10 gives 0. Comparing before the
    // cast keeps the result within int.
    return price > 0 && price <= cap ? int(price) : 0;
}

void GameData_Revive::Derive(const GameDataRevive& message) {
    m_videoReviveConditions.Replace(message.videoReviveDisplayConditions, "ReviveGameData");
    m_bannerAdConditions.Replace(message.bannerAdDisplayConditions, "ReviveBannerGameData");
}

bool GameData_ResourceConstraint::IsValid(int quantity, int totalQuantity) const {
    if (fieldToCheck != ResourceChangedField::Quantity && fieldToCheck != ResourceChangedField::TotalQuantity)
        return true;
    const int value = fieldToCheck == ResourceChangedField::Quantity ? quantity : totalQuantity;
    return (!useMinimum || value >= minimumValue) && (!useMaximum || value <= maximumValue);
}

bool GameData_ResourceConstraints::ValidateValues(ResourceName resource, int quantity, int totalQuantity) const {
    // If a resource has several entries, the change must satisfy each of them. A resource without
    // entries passes.
    return std::ranges::all_of(constraints, [&](const ResourceWithConstraint& entry) {
        return entry.resourceName != resource || !entry.constraint ||
               entry.constraint->IsValid(quantity, totalQuantity);
    });
}
