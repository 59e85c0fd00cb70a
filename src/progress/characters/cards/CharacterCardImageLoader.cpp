#include "progress/characters/cards/CharacterCardImageLoader.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/graphics/renderers/Renderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardUIStackHelper.h"
#include "progress/characters/cards/CharacterCardUISystem.h"
#include "progress/store/StoreUtils.h"

REGISTER_TYPE(CharacterCardImageLoader);

Rectangle& CharacterCardImageLoader::Root() const { return m_root ? *m_root : Rectangle::Of(*this); }

Ref<CharacterCardUIStackHelper> CharacterCardImageLoader::StackHelper() const { return m_stackHelper; }

void CharacterCardImageLoader::OnEnable() {
    if (!CharacterID().empty()) RefreshCharacterImage();
}

void CharacterCardImageLoader::OnDisable() {
    if (m_characterImage) m_characterImage->SetSprite({});
    m_characterImageLoader.UnloadSprite();
}

void CharacterCardImageLoader::OnLateUpdate() {
    if (m_isDirty) Reveal();
    m_isDirty = false;
}

void CharacterCardImageLoader::MarkDirty() {
    if (!std::exchange(m_isDirty, true) && m_canvasGroup) m_canvasGroup->SetAlpha(0);
}

void CharacterCardImageLoader::Reveal() {
    if (m_canvasGroup) m_canvasGroup->SetAlpha(1);
}

void CharacterCardImageLoader::SetCharacterAndRefresh(std::string_view characterID) {
    const bool changed = characterID != CharacterID();
    m_characterData.CharacterID = characterID;
    RefreshCardElements(/*checkUpgrades=*/false);
    if (changed) m_onCharacterChanged();
}

const GameData_Character* CharacterCardImageLoader::GetGameDataCharacterAssigned() const {
    return Characters::Find(CharacterID());
}

void CharacterCardImageLoader::SetQuantityCollected(int quantity) {
    m_characterData.Quantity = quantity;
    m_onQuantityChanged();
}

void CharacterCardImageLoader::RefreshCardElements(bool checkUpgrades) {
    if (IsBlank(CharacterID())) SetCharacterAndRefresh(DefaultCharacter);
    MarkDirty();
    m_characterUnlocked = CharacterState::CharacterUnlocked(CharacterID());
    if (Active()) RefreshCharacterImage();
    RefreshName();
    if (checkUpgrades) CheckAndRefreshUpgradeState();
}

void CharacterCardImageLoader::RefreshCharacterImage() {
    ShowPortrait(m_characterImageLoader.LoadSprite(CharacterID()));
}

void CharacterCardImageLoader::ShowPortrait(Ref<Sprite> portrait) {
    if (m_characterImage)
        m_portraitPlace.Show(*m_characterImage, portrait, GetCharacterImageUnlockedPositionOffset(),
                             GetCharacterImageScaleOverride());
    if (m_characterRenderer) {
        m_characterRenderer->Overrides().SetTexture(mainTextureProperty, portrait ? portrait->GetTexture() : nullptr);
        m_characterRenderer->SetTint(Colours::white.WithAlpha(portrait ? 1 : 0));
    }
}

void CharacterCardImageLoader::PortraitPlace::Show(Image& image, Ref<Sprite> portrait, Vector2 offset, Vector2 scale) {
    if (!original) original = image.GetRectangle().AnchoredPosition();
    image.SetSprite(portrait);
    image.GetRectangle().SetAnchoredPosition(*original + offset);
    if (Vector2(image.GetObject().LocalScale()) != scale) image.GetObject().SetLocalScale({scale, 0});
}

Vector2 CharacterCardImageLoader::GetCharacterImageUnlockedPositionOffset() const {
    const auto cards = CharacterCardUISystem::Find();
    return cards ? cards->GetCharacterUnlockedPositionOffset(CharacterID()) : Vector2(0);
}

Vector2 CharacterCardImageLoader::GetCharacterImageLockedPositionOffset() const {
    const auto cards = CharacterCardUISystem::Find();
    return cards ? cards->GetCharacterLockedPositionOffset(CharacterID()) : Vector2(0);
}

Vector2 CharacterCardImageLoader::GetCharacterImageScaleOverride() const {
    const auto cards = CharacterCardUISystem::Find();
    return cards ? cards->GetCharacterScaleOverride(CharacterID()) : Vector2(1);
}

void CharacterCardImageLoader::SetNameActive(bool enabled) {
    if (!m_nameText) return;
    MarkDirty();
    m_nameText->SetEnabled(enabled);
    RefreshName();
}

void CharacterCardImageLoader::RefreshName() {
    if (m_nameText && m_nameText->Enabled())
        m_nameText->SetText(CharacterContentManager::GetLocalisedName(CharacterID()));
}

void CharacterCardImageLoader::SetUpgradeIconAllowed(bool isAllowed, bool performCheckAndRefresh) {
    if (!m_upgradeIcon) return;
    m_canShowUpgradeIcon = isAllowed;
    if (!isAllowed) SetUpgradeIconActive(false);
    if (performCheckAndRefresh) CheckAndRefreshUpgradeState();
}

void CharacterCardImageLoader::SetUpgradeIconActive(bool isActive, bool ignoreAllow) {
    if (m_upgradeIcon && (!isActive || ignoreAllow || m_canShowUpgradeIcon)) m_upgradeIcon->SetActive(isActive);
}

bool CharacterCardImageLoader::IsShowingUpgradeState() const {
    return m_canShowUpgradeIcon && m_upgradeIcon && m_upgradeIcon->SwitchedOn();
}

void CharacterCardImageLoader::CheckAndRefreshUpgradeState() {
    if (!m_upgradeIcon) return;
    m_upgradeIcon->SetActive(m_canShowUpgradeIcon && m_characterUnlocked &&
                             StoreUtils::UpgradeAvailableForCharacter(CharacterID()));
}
