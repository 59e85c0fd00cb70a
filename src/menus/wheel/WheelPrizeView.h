#pragma once
#include "progress/store/pictures/VisualContentLoader.h"
#include "progress/wheel/WheelPrize.h"

namespace engine {
class Text;
}

// The picture and the amount of one prize of the wheel: on its segment, and in the list of odds.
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
    // Authored
    Ref<Object> m_prizeImageRoot;
    Ref<Text> m_amountEntry;
    Ref<Object> m_prize, m_prizeHighlight; // of a segment
    Ref<Text> m_caption;                   // in a list

    VisualContentLoader m_loader;

    DESCRIBE(WheelPrizeView, Component, m_prizeImageRoot, m_amountEntry, m_prize, m_prizeHighlight, m_caption)
};
