#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
class Sprite;
class Text;
}
class CardRarityProgressBar;
class CharacterCardImageLoader;

// One character's cards of a run: his card, how many were found and, while he is locked, how near he is.
class RunSummaryCard : public Component {
public:
    Object& Root() const { return *m_root; }
    // Shows nothing for a character that the tuning does not know.
    void Initialise(std::string_view characterID, int amountCollected, int cardStackRatio);
    void Unload();
    void SetCardsCollected(int cardsCollected);

private:
    void ShowCard(std::string_view characterID, int amountCollected, int cardStackRatio);
    void ShowLock(std::string_view characterID);

    // Authored
    Ref<Object> m_root;
    Ref<Text> m_cardsCollectedText;
    Ref<CardRarityProgressBar> m_lockedProgressBar;
    Ref<Image> m_unlockStateIcon;
    Ref<Sprite> m_lockedSprite, m_unlockedSprite;

    Ref<CharacterCardImageLoader> m_internalCard;

    DESCRIBE(RunSummaryCard, Component, m_root, m_cardsCollectedText, m_lockedProgressBar, m_unlockStateIcon,
             m_lockedSprite, m_unlockedSprite)
};
