/*
 * Hands out button templates and currency icons that are set up as described fields. Most buttons
 * are returned as the shared template itself, while a video button is a new copy, so that it can
 * carry the identifier of its own store entry.
 */
#include "progress/store/pictures/StoreEntryAppearanceManager.h"
#include "common/ui/buttons/ButtonState.h"
#include "engine/graphics/assets/Sprite.h"
#include "progress/analytics/AdOpportunityEventTrigger.h"
#include <algorithm>
#include <array>

REGISTER_TYPE(StoreEntryAppearanceManager);

Ref<ButtonState> StoreEntryAppearanceManager::GetButtonStateForCurrency(StoreEntryButtonState state) const {
    // The order must match StoreEntryButtonState, whose value is the index: VirtualCurrency is 2.
    // A value outside the array makes at() throw.
    const std::array<Ref<ButtonState>, 6> byState{
        nullptr, m_realCurrencyEntry, m_virtualCurrencyEntry, m_unaffordableCurrencyEntry, m_downloadEntry, nullptr};
    return byState.at(int(state));
}

ButtonState& StoreEntryAppearanceManager::GetNewVideoInstance(Object& parent, bool worldPositionStays,
                                                              std::string_view storeEntryIdentifier) const {
    ButtonState& button = CopyOf(*m_videoEntry, parent);
    Object& object = button.GetObject();
    // Gives the copy the template's place in the world, whatever the new parent's own position is.
    if (worldPositionStays) object.SetPose(m_videoEntry->GetObject().Position(), m_videoEntry->GetObject().Rotation());
    if (const auto trigger = object.Find<AdOpportunityEventTrigger>())
        trigger->SetStoreEntryIdentifier(storeEntryIdentifier);
    return button;
}

StoreEntryAppearanceManager::CurrencyIcons StoreEntryAppearanceManager::IconsOf(PaymentMethod method) const {
    const auto found = std::ranges::find(m_currencies, method, &CurrencyIcons::method);
    // A method that isn't in the list gives an empty CurrencyIcons, whose sprites are null.
    return found == m_currencies.end() ? CurrencyIcons() : *found;
}
