#pragma once
#include "engine/text/Date.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"

namespace engine {
class ParticleEffect;
}
class Gradient;
class QVButton;
class QVSheen;

// A large character card that is also a button. Shows the progress towards unlocking the character, or the number of
// cards if it is unlocked.
class CharacterCardFullSized : public CharacterCardImageLoader {
public:
    static constexpr int EventTimerRefreshIntervalSeconds = 10;

    void RefreshCardElements(bool checkUpgrades) override;

    void SetButtonEnabled(bool enabled);
    void AddButtonClickCallback(Callback<void(std::string_view characterID)> callback) { m_onClick.Add(callback); }
    void RemoveButtonClickCallback(Callback<void(std::string_view)> callback) { m_onClick.Remove(callback); }
    void ClearButtonClickCallbacks() { m_onClick.RemoveAll(); }

    void TriggerSheen();
    void StopSheen();
    void EnableQuantityPill(bool isEnabled); // shows or hides how many cards the player has
    void Debug_SetActiveOutline(bool) {}
    void ShowProgressBar(bool shouldShow);
    void SetInternalScale(const Vector3& scale);
    void ResetInternalScale();

    // Shows on the card how much time is left until `endUtc`. Hides the timer at the end.
    Routine UpdateLimitedTimer(DateTime endUtc);

protected:
    void OnCreate() override;
    void OnDisable() override;
    void ShowPortrait(Ref<Sprite> portrait) override;
    // The locked portrait has the same place as the unlocked one.
    Vector2 GetCharacterImageLockedPositionOffset() const override { return GetCharacterImageUnlockedPositionOffset(); }

private:
    struct BackgroundGradient {
        Colour TopColor, BottomColor;

        DESCRIBE(BackgroundGradient, void, TopColor, BottomColor)
    };

    void RefreshActiveOutline();
    void RefreshLimitedEditionSticker();
    void RefreshQuantity(int held, int cost);
    void SetLockedState(bool isLocked);
    void UpdateProgressBarFill(int cardsOwned, int cardCost);
    void OnPressed() { m_onClick(std::string(CharacterID())); }

    Ref<Rectangle> m_internalRoot;
    Ref<Image> m_characterImageLocked, m_activeOutline;
    Ref<Text> m_quantityText, m_lockedQuantityText, m_limitedTimeText;
    Ref<Object> m_quantityPill, m_limitedTimeTimer, m_limitedTimeSticker;
    std::vector<Ref<Object>> m_elementsHiddenWhenLocked, m_lockedElements;
    Ref<Gradient> m_backgroundGradient;
    BackgroundGradient m_unlockedGradient, m_lockedGradient;
    Ref<Object> m_progressBarRoot;
    Ref<Image> m_progressBarFill, m_progressBarGlow, m_progressBarGlowSolid;
    Ref<QVButton> m_button;
    Ref<QVSheen> m_sheen;
    std::vector<Ref<ParticleEffect>> m_sheenParticles;

    std::optional<Vector3> m_originalInternalScale; // set when the scale is first changed
    PortraitPlace m_lockedPortraitPlace;
    Listeners<std::string_view> m_onClick;

    DESCRIBE(CharacterCardFullSized, CharacterCardImageLoader, m_internalRoot, m_characterImageLocked, m_activeOutline,
             m_quantityText, m_lockedQuantityText, m_limitedTimeText, m_quantityPill, m_limitedTimeTimer,
             m_limitedTimeSticker, m_elementsHiddenWhenLocked, m_lockedElements, m_backgroundGradient,
             m_unlockedGradient, m_lockedGradient, m_progressBarRoot, m_progressBarFill, m_progressBarGlow,
             m_progressBarGlowSolid, m_button, m_sheen, m_sheenParticles)
};
