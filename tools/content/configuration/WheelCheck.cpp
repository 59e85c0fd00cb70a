// Checks that the store has an entry for each prize of the wheel of fortune. The game fails when it chooses a prize
// without an entry.
#include "content/Check.h"
#include "progress/store/StoreContent.h"
#include "progress/wheel/WheelOfFortuneRewards.h"

namespace content {
namespace {

std::set<std::string> IdsInTheStore() {
    std::set<std::string> ids;
    for (const Ref<Object>& root : Scene::Templates())
        for (const Ref<StoreContent>& store : root->FindAllBelow<StoreContent>(Include::Inactive))
            for (const StoreEntry& entry : store->AuthoredEntries())
                if (StoreContent::IsAvailableOnPlatform(&entry))
                    ids.insert(StoreContent::FormatIdentifier(entry.m_identifier));
    return ids;
}

const Check prizes(+[](const WheelOfFortuneRewards& wheel, Findings& findings) {
    const std::set<std::string> ids = IdsInTheStore();
    for (const auto& [list, id] : wheel.NeededStoreEntries())
        if (!ids.contains(StoreContent::FormatIdentifier(id)))
            findings.Mistake(list, fmt::format("the store has no entry \"{}\" for this prize", id));
});

}
}
