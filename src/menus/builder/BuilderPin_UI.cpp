#include "menus/builder/BuilderPin_UI.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "common/ui/motion/QVPop.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/device/Input.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/layout/Layout.h"
#include "menus/builder/BuilderLocation.h"
#include "menus/builder/BuilderPin.h"
#include "menus/builder/BuilderPinManager.h"
#include "menus/builder/BuilderVariantButton.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/store/StoreContent.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/GemStorage.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/QelboSDKEvent.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(BuilderPin_UI);

namespace {

constexpr std::string_view videoBuildStoreEntry = "Builder Video Build";

void Play(Ref<SoundClip> sound) { Audio::PlayClip(sound, /*loop=*/false); }
bool IsFirstBuild() { return FTUEManager::IsPhaseActive(FTUEPhase::FirstBuild); }

}

void BuilderPin_UI::Init(Ref<BuilderPin> pin) {
    m_builderPin = pin;
    MakeVariantButtons();
    UpdateState();

    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnEventAwarded", &BuilderPin_UI::Event_OnEventAwarded);
    listen("OnStorePurchaseCompleted", &BuilderPin_UI::Event_OnStorePurchaseCompleted);
    if (pin->HasMultipleVariants()) listen("BuilderVariantSelected", &BuilderPin_UI::Event_BuilderVariantSelected);
}

void BuilderPin_UI::MakeVariantButtons() {
    const bool hasChoice = m_builderPin->PinType() == BuilderPinType::Build && m_builderPin->HasMultipleVariants();
    m_buildVariantButtonParent->SetActive(hasChoice);
    for (int index = 0; hasChoice && index < m_builderPin->VariantCount(); ++index) {
        BuilderVariantButton& button = CopyOf(*m_variantButtonTemplate, m_buildVariantButtonParent);
        button.GetObject().SetName(fmt::format("Variant Button {}", index));
        button.Init(m_builderPin, index);
        m_variantButtons.push_back(button);
    }
}

void BuilderPin_UI::OnDestroy() {
    if (m_builderPin && m_builderPin->GetBuilderLocation()->IsPreviewing()) m_builderPin->RemovePreview();
}

void BuilderPin_UI::SetState(Mode mode) {
    m_mode = mode;
    m_lockedStateGO->SetActive(mode == Mode::Locked);
    m_normalStateGO->SetActive(mode == Mode::Normal);
    m_expandedStateGO->SetActive(mode == Mode::Expanded);
    GetObject().SetActive(mode != Mode::Hidden);
}

void BuilderPin_UI::UpdateState() {
    if (!m_builderPin) return;
    SetState(m_builderPin->Terms().IsUnlocked() ? Mode::Normal : Mode::Locked);
    if (m_mode == Mode::Locked) return ShowMissingAnimals();
    // Put the marker back in its resting position, in case its bounce animation was interrupted.
    m_readyAnim->PlayDefault();
    m_readyAnim->Sample();
    m_readyAnim->StopAll();
}

void BuilderPin_UI::ShowMissingAnimals() {
    const ActivePinData terms = m_builderPin->Terms();
    const int needed = terms.AnimalCount;
    const int freed = Clamp(needed - terms.MissingAnimals(), 0, needed);
    m_lockedAnimalText->SetText(fmt::format("{} / {}", freed, needed));
    m_lockedBarFill->SetFill(float(freed) / float(needed));
    if (const auto animal = AnimalFriendManager::Instance()->GetAnimalFriendData(terms.AnimalType))
        m_lockedAnimalIcon->SetSprite(animal->HeadIcon());
}

void BuilderPin_UI::PlayReadyAnim() { m_readyAnim->PlayDefault(); }

// Shows the marker at this position of the scene. Moves it if it would cross a side of the screen or, when expanded,
// cover the back button.
void BuilderPin_UI::SetScreenPosition(Vector3 worldPosition, const Camera& worldCamera) {
    const Rectangle& screen = Rectangle::Of(*GetObject().Parent());
    const Rectangle& shown = Rectangle::Of(IsExpanded() ? *m_expandedStateGO : *m_lockedStateGO);
    Vector2 place = screen.ScreenToLocal(worldCamera.WorldToScreen(worldPosition)) - screen.GetRect().Centre();
    const float room = (screen.Width() - shown.Width()) / 2;
    place.x = Clamp(place.x, -room, room);
    if (IsExpanded()) place.y = std::max(place.y, m_cardBottomMargin + shown.Height() - screen.Height() / 2);
    Rectangle::Of(*this).SetAnchoredPosition(place);
}

// Selects the pin if it is unlocked. Otherwise shows how many more animals the player needs to unlock the pin.
void BuilderPin_UI::Action_PinClicked() {
    if (m_builderPin->Terms().IsUnlocked()) return OnPinSelected();
    const int missing = m_builderPin->Terms().MissingAnimals();
    m_lockedTooltipText->SetText(
        StringTable::Format(missing > 1 ? "LOCKED_PIN_TOOLTIP_PLURAL"_text : "LOCKED_PIN_TOOLTIP"_text, missing));
    GetObject().MoveLast(); // draw it above the neighbouring pins
    m_lockedTooltip->Toggle();
}

void BuilderPin_UI::OnPinSelected() {
    if (m_mode == Mode::Hidden) return;
    if (IsExpanded()) return Play(m_noZoomSelect);
    Play(m_buildSelect);
    if (IsFirstBuild()) FTUEManager::DisableHighlight();
    BuilderLocation& place = *m_builderPin->GetBuilderLocation();
    if (m_builderPin->PinType() == BuilderPinType::Clear) place.PreviewItem(place.InitialBuildState());
    else m_builderPin->PreviewVariant(0);
    EventDispatch::GenerateEvent("OnBuilderPinSelected", m_builderPin);
}

void BuilderPin_UI::Expand() {
    if (IsExpanded()) return;
    SetState(Mode::Expanded);
    m_popper->Pop();
    for (const Ref<BuilderVariantButton>& button : m_variantButtons) button->SetSelected(button == m_variantButtons[0]);

    Object& buildButton = UpdateBuildButton();
    if (IsFirstBuild()) {
        FTUEManager::EnableHighlight(buildButton, /*visualDelay=*/0, /*enableSpotlight=*/false, /*enablePointer=*/true,
                                     /*enableBlocker=*/true, /*rotation=*/0);
        GameAnalyticsCollector::FtueEvent("Expand builder pin", "250", "First build");
    }
    StartRoutine(ContractAtTapBeside());
    EventDispatch::GenerateEvent("OnBuilderPinExpanded", m_builderPin);
}

// Shows the price of the selected variant, and the video button if the player can pay with a video. Returns the button
// that is highlighted for a new player.
Object& BuilderPin_UI::UpdateBuildButton() {
    const BuildVariant& variant = m_builderPin->SelectedVariant();
    const bool offersVideo = variant.AllowVideoAdPurchase();
    m_expandedGemBuildCostText->SetText(std::to_string(variant.gemCost));
    m_expandedVideoBuildButton->SetActive(offersVideo);
    Layout::Now(Rectangle::Of(*m_expandedStateGO));
    if (offersVideo) QelboSDKEvent::AdOffered(StoreReason::VideoAdForBuilderPin);
    return offersVideo ? *m_expandedVideoBuildButton : *m_expandedGemBuildButton;
}

void BuilderPin_UI::Event_BuilderVariantSelected(Ref<BuilderVariantButton>) {
    if (IsExpanded()) UpdateBuildButton();
}

void BuilderPin_UI::Contract(bool removePreview) {
    SetState(Mode::Hidden);
    if (removePreview && m_builderPin->GetBuilderLocation()->IsPreviewing()) m_builderPin->RemovePreview();
    EventDispatch::GenerateEvent("OnBuilderPinDeselected", m_builderPin);
    Play(m_buildDeselect);
}

Routine BuilderPin_UI::ContractAtTapBeside() {
    for (bool busy = false;;) {
        // Check the previous frame too, so that a tap that closes a dialog doesn't also close this card.
        const bool wasBusy = std::exchange(busy, IsFirstBuild() || IsPaying() || DialogStack::IsDialogShown());
        const std::span<const Touch> touches = Input::Touches();
        if (!busy && !wasBusy && !touches.empty() && touches[0].phase == TouchPhase::Ended &&
            !Rectangle::Of(*m_expandedStateGO).ContainsScreenPoint(touches[0].position))
            co_return Contract(/*removePreview=*/true);
        co_await NextFrame();
    }
}

// Closes the card when the application is paused, but not while the tutorial makes the player build something for the
// first time. The tutorial blocks all other buttons, so the player couldn't open the card again.
void BuilderPin_UI::OnPause(bool paused) {
    if (paused && IsExpanded() && !IsFirstBuild() && !IsPaying()) Contract(/*removePreview=*/true);
}

void BuilderPin_UI::Action_OnBuildClicked_Gems() {
    if (!IsExpanded() || IsPaying()) return;
    m_processingPurchase = true;
    GemStorage::SpendGems(m_builderPin->SelectedVariant().gemCost, StoreReason::BuildPin, "",
                          Bind<&BuilderPin_UI::OnGemsSpent>(this));
}

void BuilderPin_UI::OnGemsSpent(bool paid) {
    m_processingPurchase = false;
    if (paid) DoBuild();
}

void BuilderPin_UI::Action_OnBuildClicked_Video() {
    if (!IsExpanded() || IsPaying()) return;
    if (!m_builderPin->SelectedVariant().AllowVideoAdPurchase()) {
        UpdateBuildButton(); // hides the video button
        return;
    }
    QelboSDKEvent::AdTapped(StoreReason::VideoAdForBuilderPin);
    m_expectingVideoBuildReward = true;
    if (!StorePurchases::RequestPurchase(videoBuildStoreEntry,
                                         StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem,
                                         StoreReason::VideoAdForBuilderPin))
        m_expectingVideoBuildReward = false;
}

void BuilderPin_UI::Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result result) {
    if (result != StorePurchases::Result::Reward) m_expectingVideoBuildReward = false;
}

void BuilderPin_UI::Event_OnEventAwarded(const StoreEntry* entry) {
    if (!std::exchange(m_expectingVideoBuildReward, false)) return;
    if (entry && entry == StoreContent::GetStoreEntry(videoBuildStoreEntry)) DoBuild();
}

void BuilderPin_UI::DoBuild() {
    // Don't build twice. If a cloud save was loaded during the payment, the building may already exist, and its pin is
    // no longer active.
    if (!m_builderPin || !BuilderPinManager::Instance()->IsActive(m_builderPin)) return;
    const bool clears = m_builderPin->PinType() == BuilderPinType::Clear;
    Play(clears ? m_buildClear : m_buildUpgrade);
    if (clears) m_builderPin->Clear();
    else m_builderPin->BuildSelectedVariant();
}
