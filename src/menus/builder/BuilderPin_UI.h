#pragma once
#include "progress/store/StorePurchases.h"

class BuilderPin;
class BuilderVariantButton;
class QVPop;
class ToolTip;
namespace engine {
class Camera;
class ClipPlayer;
class Image;
class Text;
}

ENUMERATION(BuilderPinUIMode, Locked, Normal, Hidden, Expanded)

// The marker above a place where the player can build something (a BuilderPin). Expands into a card on which the player
// chooses a variant and pays.
class BuilderPin_UI : public Component {
public:
    using Mode = BuilderPinUIMode;

    void Init(Ref<BuilderPin> pin);
    Ref<BuilderPin> Pin() const { return m_builderPin; }
    Mode State() const { return m_mode; }
    bool IsExpanded() const { return m_mode == Mode::Expanded; }
    Object& Marker() const { return *m_normalStateGO; } // the part that the player taps

    void SetState(Mode mode); // Mode::Hidden deactivates the whole object
    void UpdateState();       // sets the state to Locked or Normal
    void Expand();
    void Contract(bool removePreview);
    void SetScreenPosition(Vector3 worldPosition, const Camera& worldCamera);
    void PlayReadyAnim();

    void Action_PinClicked();
    void Action_OnBuildClicked_Gems();
    void Action_OnBuildClicked_Video();

protected:
    void OnPause(bool paused) override;
    void OnDestroy() override;

private:
    void MakeVariantButtons();
    void ShowMissingAnimals();
    void OnPinSelected();
    Object& UpdateBuildButton();
    Routine ContractAtTapBeside();
    bool IsPaying() const { return m_processingPurchase || m_expectingVideoBuildReward; }
    void OnGemsSpent(bool paid);
    void DoBuild();

    void Event_BuilderVariantSelected(Ref<BuilderVariantButton>);
    void Event_OnEventAwarded(const StoreEntry* entry);
    void Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result result);

    Ref<QVPop> m_popper;
    Ref<Object> m_lockedStateGO, m_normalStateGO, m_expandedStateGO;
    Ref<Image> m_lockedBarFill, m_lockedAnimalIcon;
    Ref<Text> m_lockedAnimalText, m_lockedTooltipText;
    Ref<ToolTip> m_lockedTooltip;
    Ref<ClipPlayer> m_readyAnim;
    Ref<Text> m_expandedGemBuildCostText;
    Ref<Object> m_buildVariantButtonParent, m_expandedGemBuildButton, m_expandedVideoBuildButton;
    Ref<BuilderVariantButton> m_variantButtonTemplate;
    float m_cardBottomMargin = 260;
    Ref<SoundClip> m_buildUpgrade, m_buildClear, m_buildSelect, m_buildDeselect, m_noZoomSelect;

    Ref<BuilderPin> m_builderPin;
    std::vector<Ref<BuilderVariantButton>> m_variantButtons;
    Mode m_mode = Mode::Hidden;
    bool m_processingPurchase = false, m_expectingVideoBuildReward = false;

    DESCRIBE(BuilderPin_UI, Component, m_popper, m_lockedStateGO, m_normalStateGO, m_expandedStateGO, m_lockedBarFill,
             m_lockedAnimalIcon, m_lockedAnimalText, m_lockedTooltipText, m_lockedTooltip, m_readyAnim,
             m_expandedGemBuildCostText, m_buildVariantButtonParent, m_expandedGemBuildButton,
             m_expandedVideoBuildButton, m_variantButtonTemplate, m_cardBottomMargin, m_buildUpgrade, m_buildClear,
             m_buildSelect, m_buildDeselect, m_noZoomSelect, Action_PinClicked, Action_OnBuildClicked_Gems,
             Action_OnBuildClicked_Video)
};
