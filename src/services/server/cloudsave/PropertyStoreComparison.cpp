#include "services/server/cloudsave/PropertyStoreComparison.h"

void PropertyStoreComparison::Recommend() {
    const auto value = [](std::span<const PropertyComparison> benefits) {
        std::int64_t sum = 0;
        for (const PropertyComparison& benefit : benefits) sum += benefit.goldRingValue;
        return sum;
    };
    bool firstWins = hasOwnSource1;
    if (hasOwnSource1 && hasOwnSource2) firstWins = value(benefitsSource1) >= value(benefitsSource2);
    // If only save 1 has extra rings or items, the player has spent them in save 2. Save 2 is newer and wins.
    if (!hasOwnSource1 && !hasOwnSource2) firstWins = benefitsSource1.empty() || !benefitsSource2.empty();

    recommendedSource = firstWins ? RecommendedSource::Source1 : RecommendedSource::Source2;
    autoResolveRecommendedSource = !hasOwnSource1 || !hasOwnSource2;
}
