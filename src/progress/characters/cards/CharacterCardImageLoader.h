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
struct GameData_Character;

// A character card on a screen: the character's portrait in a frame that shows the rarity. Screens get their cards from
// the CharacterCardUISystem.
class CharacterCardImageLoader : public Component {
public:
    static constexpr std::string_view DefaultCharacter = "Zolt";

    const CharacterCardIdentifier& Identifier() const { return m_identifier; }
    Rectangle& Root() const; // scale this rectangle to resize the card
    Ref<CharacterCardUIStackHelper> StackHelper() const;

    const std::string& CharacterID() const { return m_characterData.CharacterID; }
    const GameData_Character* GetGameDataCharacterAssigned() const; // tuning of the shown character; may be null
    void SetCharacterAndRefresh(std::string_view characterID);      // a blank id shows DefaultCharacter
    int QuantityCollected() const { return m_characterData.Quantity; }
    void SetQuantityCollected(int quantity);
    Listeners<>& OnCharacterChanged() { return m_onCharacterChanged; }
    Listeners<>& OnQuantityChanged() { return m_onQuantityChanged; }

    virtual void RefreshCardElements(bool checkUpgrades);
    void Editor_RefreshCharacterImage() { RefreshCharacterImage(); }
    // Hides the card until OnLateUpdate, so that the player never sees it half updated.
    void MarkDirty();

    void SetNameActive(bool enabled);
    void SetUpgradeIconAllowed(bool isAllowed, bool performCheckAndRefresh);
    void SetUpgradeIconActive(bool isActive, bool ignoreAllow = false);
    bool IsShowingUpgradeState() const;

protected:
    // Puts a character's portrait into an image, and moves the image by the offset that is set for this character.
    struct PortraitPlace {
        void Show(Image& image, Ref<Sprite> portrait, Vector2 offset, Vector2 scale);

        // Position of the portrait's image before a character's offset is added. Set when the first portrait is shown.
        std::optional<Vector2> original;
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;

    virtual void ShowPortrait(Ref<Sprite> portrait);
    Vector2 GetCharacterImageUnlockedPositionOffset() const;
    virtual Vector2 GetCharacterImageLockedPositionOffset() const;
    Vector2 GetCharacterImageScaleOverride() const;
    void Reveal();

    bool m_characterUnlocked = false;

private:
    void RefreshCharacterImage();
    void RefreshName();
    void CheckAndRefreshUpgradeState();

    CharacterCardIdentifier m_identifier;
    Ref<Rectangle> m_root;
    Ref<Image> m_characterImage;
    Ref<Renderer> m_characterRenderer; // replaces m_characterImage on cards that lie on the track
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
