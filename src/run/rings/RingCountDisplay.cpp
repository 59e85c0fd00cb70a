#include "run/rings/RingCountDisplay.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/wallets/RingStorage.h"

REGISTER_TYPE(RingCountDisplay);

int RingCountDisplay::GetRingCount() const {
    switch (m_displayType) {
    case DisplayType::TotalBanked: return RingStorage::TotalBankedRings();
    case DisplayType::RunBanked: return RingStorage::RunBankedRings();
    case DisplayType::StarRings: return RingStorage::TotalStarRings();
    case DisplayType::ReviveTokens:
        return PowerUpsInventory::GetPowerUpCount(PowerUpType::Respawn, Carousel::FrontCharacterID());
    default: return RingStorage::HeldRings();
    }
}

void RingCountDisplay::OnStart() {
    m_ringText = GetObject().Get<Text>();
    // When the language changes, forget the shown number, so that OnUpdate() writes the number again in the new format.
    StringTable::StringsTableHandlers() += Bind<&RingCountDisplay::Forget>(this);
}

void RingCountDisplay::OnUpdate() {
    const int count = GetRingCount();
    if (std::exchange(m_shown, count) != count) m_ringText->SetText(LanguageUtils::FormatNumber(count));
}
