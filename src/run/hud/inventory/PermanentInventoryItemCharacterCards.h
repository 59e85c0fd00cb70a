#pragma once
#include "run/hud/inventory/PermanentInventoryItem.h"

namespace engine {
class Rectangle;
}
class CharacterCardImageLoader;
class TrackCardCollectable;

// The counter of the cards of a character whom a live event has in its spotlight: how many the player has, and how far
// they go towards unlocking him.
class PermanentInventoryItemCharacterCards : public PermanentInventoryItem {
public:
    // Empty unless the card's character is in the spotlight.
    static std::string_view SpotlitCharacterOf(const TrackCardCollectable& card);

    void Initialise(InventoryType type) override;
    void Intro(bool instant) override;
    void Action_OutroFinished() override;

    // What the widgets show
    std::string OutputString;
    float ProgressBarFillAmount = 0;

protected:
    void OnDestroy() override { UnloadCardDisplayed(); }

private:
    void RefreshProgress();
    void RefreshCardDisplayed();
    void UnloadCardDisplayed();

    void Event_CardCollectibleCollected(const TrackCardCollectable& card);

    // Authored
    Ref<Object> m_progressBarFill, m_pendingUnlockIcon, m_cardRoot;
    Ref<Rectangle> m_layoutRoot;
    float m_rootWidthInProgress = 362, m_rootWidthPendingUnlock = 180, m_rootWidthUnlocked = 260;

    std::string m_currentCollectedCharacterID;
    Ref<CharacterCardImageLoader> m_loadedCard;

    DESCRIBE(PermanentInventoryItemCharacterCards, PermanentInventoryItem, m_progressBarFill, m_pendingUnlockIcon,
             m_cardRoot, m_layoutRoot, m_rootWidthInProgress, m_rootWidthPendingUnlock, m_rootWidthUnlocked,
             OutputString, ProgressBarFillAmount)
};
