#pragma once
#include "progress/store/pictures/VisualContentLoader.h"
#include "progress/wheel/WheelPrize.h"

namespace engine {
class Text;
}

// Shows the picture and the amount of a prize. Used on the segments of the wheel of fortune, and in the dialog that
// lists the probability of each prize.
class WheelPrizeView : public Component {
public:
    static constexpr float CardVisualScale = 0.95f;

    void Show(const WheelPrize& prize);
    const Object& Picture() const { return *m_prizeImageRoot; }
    void KeepUpright() const { m_prize->SetRotation(noRotation); }
    void SetHighlight(bool on) const { m_prizeHighlight->SetActive(on); }
    void SetCaption(std::string_view text) const;

protected:
    void OnDisable() override { m_loader.Unload(); }

private:
    Ref<Object> m_prizeImageRoot, m_cardRoot; // m_cardRoot is larger, so that the number on a card can be read
    Ref<Text> m_amountEntry;
    Ref<Object> m_prize, m_prizeHighlight; // null in the dialog that lists the probability of each prize
    Ref<Text> m_caption;                   // shows the prize's probability; null on the wheel of fortune

    VisualContentLoader m_loader;

    DESCRIBE(WheelPrizeView, Component, m_prizeImageRoot, m_cardRoot, m_amountEntry, m_prize, m_prizeHighlight,
             m_caption)
};
