#pragma once
#include "progress/characters/cards/CharacterCardIdentifier.h"
#include "progress/characters/portraits/CharacterFullImageLoader.h"

namespace engine {
class CanvasGroup;
class Image;
class Rectangle;
class Renderer;
class Text;
}
class CharacterCardUIStackHelper;

// A card as the player sees it: a character's portrait in the frame of his rarity, with his name, a mark for an upgrade
// and a stack behind it where the template has them. It holds the portrait only while it is active. Screens take their
// cards from the CharacterCardUISystem.
class CharacterCardImageLoader : public Component {
public:
    static constexpr std::string_view DefaultCharacter = "Zolt";

    const CharacterCardIdentifier& Identifier() const { return m_identifier; }
    Rectangle& Root() const; // what is scaled to fit a place
    Ref<CharacterCardUIStackHelper> StackHelper() const;

    const std::string& CharacterID() const { return m_characterData.CharacterID; }
    void SetCharacterAndRefresh(std::string_view characterID); // a blank one shows the default
    int QuantityCollected() const { return m_characterData.Quantity; }
    void SetQuantityCollected(int quantity);
    Listeners<>& OnCharacterChanged() { return m_onCharacterChanged; }
    Listeners<>& OnQuantityChanged() { return m_onQuantityChanged; }

    virtual void RefreshCardElements(bool checkUpgrades);
    void Editor_RefreshCharacterImage() { RefreshCharacterImage(); }
    // Hides it until the late step, so that it is never seen half changed.
    void MarkDirty();

    void SetNameActive(bool enabled);
    void SetUpgradeIconAllowed(bool isAllowed, bool performCheckAndRefresh);
    void SetUpgradeIconActive(bool isActive, bool ignoreAllow = false);
    bool IsShowingUpgradeState() const;

protected:
    // An image of the portrait, and where the template has it.
    struct PortraitPlace {
        void Show(Image& image, Ref<Sprite> portrait, Vector2 offset, Vector2 scale);

        std::optional<Vector2> original; // noted at first use: a card below an inactive parent has run no hook
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;

    virtual void ShowPortrait(Ref<Sprite> portrait);
    Vector2 GetCharacterImageUnlockedPositionOffset() const;
    Vector2 GetCharacterImageScaleOverride() const;
    void Reveal();

    bool m_characterUnlocked = false;

private:
    void RefreshCharacterImage();
    void RefreshName();
    void CheckAndRefreshUpgradeState();

    // Authored; all but the first may be left out
    CharacterCardIdentifier m_identifier;
    Ref<Rectangle> m_root;
    Ref<Image> m_characterImage;
    Ref<Renderer> m_characterRenderer; // in the image's place, on a card of the track
    Ref<CharacterCardUIStackHelper> m_stackHelper;
    Ref<Text> m_nameText;
    Ref<Object> m_upgradeIcon;
    Ref<CanvasGroup> m_canvasGroup;

    CardCollection m_characterData;
    CharacterFullImageLoader m_characterImageLoader;
    PortraitPlace m_portraitPlace;
    Listeners<> m_onCharacterChanged, m_onQuantityChanged;
    bool m_isDirty = false, m_canShowUpgradeIcon = false;

    DESCRIBE(CharacterCardImageLoader, Component, m_identifier, m_root, m_characterImage, m_characterRenderer,
             m_stackHelper, m_nameText, m_upgradeIcon, m_canvasGroup)
};
