#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}
class CharacterCardImageLoader;

// Shows how many cards one card stands for: as a number, and by a pile behind it that is thicker for more.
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
    std::vector<Ref<Object>> m_backgroundCards; // one shows at a time; the thinnest first
    int m_cardRatio = 10;                       // cards for each of these
    bool m_isStaticStack = false;
    int m_staticCardQuantity = 1;
    Ref<Text> m_quantityText;

    DESCRIBE(CharacterCardUIStackHelper, Component, m_characterCardImageLoader, m_backgroundCards, m_cardRatio,
             m_isStaticStack, m_staticCardQuantity, m_quantityText)
};
