#pragma once
#include <string_view>

#include "common/messages/Enumerations.h"
#include "core/Engine.h"
#include "core/systems/ISystem.h"

// Hands out the views of character cards. A system of the application.
// Stand-in: there are no views.
class CharacterCardUISystem : public PlainSystem {
public:
    ENUMERATION(CardType, Small = 1, Stacked, LargeBasic, LargeFull)

    Ref<Object> SpawnAndScaleCardToParent(std::string_view /*characterID*/, CardType, CharacterCardRarity,
                                          Object& /*parent*/, int /*quantity*/, bool /*showQuantity*/) {
        return {};
    }
    void UnloadCard(Object&) {}
};
