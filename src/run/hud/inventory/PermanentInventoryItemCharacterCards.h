#pragma once
#include "run/hud/inventory/PermanentInventoryItem.h"

namespace engine {
class Rectangle;
}
class CharacterCardImageLoader;
class TrackCardCollectable;

// A HUD counter for the cards that unlock a character. Used while a live event makes the character's cards more
// frequent.
class PermanentInventoryItemCharacterCards : public PermanentInventoryItem {
public:
    // Returns the card's character if a live event makes that character's cards more frequent. Returns an empty text
    // for all other characters.
    static std::string_view SpotlitCharacterOf(const TrackCardCollectable& card);

    void Initialise(InventoryType type) override;
    void Intro(bool instant) override;
    void Action_OutroFinished() override;

    std::string OutputString; // text on the counter, such as "3/10"
    float ProgressBarFillAmount = 0;

protected:
    void OnDestroy() override { UnloadCardDisplayed(); }

private:
    void RefreshProgress();
    void RefreshCardDisplayed();
    void UnloadCardDisplayed();

    void Event_CardCollectibleCollected(const TrackCardCollectable& card);

    Ref<Object> m_progressBarFill, m_pendingUnlockIcon, m_cardRoot;
    Ref<Rectangle> m_layoutRoot;
    float m_rootWidthInProgress = 362, m_rootWidthPendingUnlock = 180, m_rootWidthUnlocked = 260;

    std::string m_currentCollectedCharacterID;
    Ref<CharacterCardImageLoader> m_loadedCard;

    DESCRIBE(PermanentInventoryItemCharacterCards, PermanentInventoryItem, m_progressBarFill, m_pendingUnlockIcon,
             m_cardRoot, m_layoutRoot, m_rootWidthInProgress, m_rootWidthPendingUnlock, m_rootWidthUnlocked,
             OutputString, ProgressBarFillAmount)
};
