#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
class Sprite;
class Text;
}
class CardRarityProgressBar;
class CharacterCardImageLoader;

// Shows the cards of one character that were found in a run, and their number. If the character is locked, also shows
// how many cards are needed to unlock it.
class RunSummaryCard : public Component {
public:
    Object& Root() const { return *m_root; }
    // Shows nothing if the game data has no such character.
    void Initialise(std::string_view characterID, int amountCollected, int cardStackRatio);
    void Unload();
    void SetCardsCollected(int cardsCollected);

private:
    void ShowCard(std::string_view characterID, int amountCollected, int cardStackRatio);
    void ShowLock(std::string_view characterID);

    Ref<Object> m_root;
    Ref<Text> m_cardsCollectedText;
    Ref<CardRarityProgressBar> m_lockedProgressBar;
    Ref<Image> m_unlockStateIcon;
    Ref<Sprite> m_lockedSprite, m_unlockedSprite;

    Ref<CharacterCardImageLoader> m_internalCard;

    DESCRIBE(RunSummaryCard, Component, m_root, m_cardsCollectedText, m_lockedProgressBar, m_unlockStateIcon,
             m_lockedSprite, m_unlockedSprite)
};
