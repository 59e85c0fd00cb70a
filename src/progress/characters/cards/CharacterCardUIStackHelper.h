#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}
class CharacterCardImageLoader;

// Shows the quantity of a character card: as a number, and as a pile of cards behind the card. A larger quantity gives
// a thicker pile.
class CharacterCardUIStackHelper : public Component {
public:
    void RefreshStack();
    void ChangeCardRatio(int newRatio);
    void ShowQuantity(bool shouldShow);
    void UpdateQuantityText(int quantity);
    void HideBackgroundCards();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Ref<CharacterCardImageLoader> m_characterCardImageLoader;
    std::vector<Ref<Object>> m_backgroundCards; // pictures of a pile of cards, from thin to thick; only one is shown
    // Each time the quantity grows by this number, a thicker picture of the pile of cards is shown.
    int m_cardRatio = 10;
    bool m_isStaticStack = false;
    int m_staticCardQuantity = 1;
    Ref<Text> m_quantityText;

    DESCRIBE(CharacterCardUIStackHelper, Component, m_characterCardImageLoader, m_backgroundCards, m_cardRatio,
             m_isStaticStack, m_staticCardQuantity, m_quantityText)
};
