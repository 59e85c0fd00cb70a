#pragma once
#include "menus/characters/lists/RolvoBaseViewHolder.h"

namespace engine {
class Row;
class SizeFitter;
}
class CharacterCardFullSized;

// A row of the character gallery, with a card in each column. The cards come from a pool, and return there once the row
// is no longer visible.
class GalleryRowViewHolder : public RolvoBaseViewHolder {
public:
    struct Settings {
        int columnCount = 1;
        float horizontalSpacing = 0, cardScaleMultiplier = 1;
        Callback<void(std::string_view characterID)> onCardSelected;
    };

    explicit GalleryRowViewHolder(const Settings& settings) : m_settings(settings) {}

    int ColumnCount() const { return m_settings.columnCount; }
    void SheenUpgradeableCards();
    void RefreshUpgradeIcons();
    void UnloadVisuals(); // removes the cards and their spaces; UpdateView makes new ones
    void OnCardSelectedCallback(std::string_view characterID) { m_settings.onCardSelected(characterID); }

    RolvoBaseModel::Type ExpectedModelType() const override { return CharacterGroupModel::ModelType(); }
    void UpdateView(const RolvoBaseModel& model) override;
    void UpdateSize() override;
    void UnloadView() override;
    void MarkForRebuild() override { EnableLayout(true); }
    void UnmarkForRebuild() override { EnableLayout(false); }

protected:
    void CollectViews() override;

private:
    void InitialiseSpaces();
    void EnableLayout(bool enabled);

    Settings m_settings;
    Ref<Row> m_layoutGroup;
    Ref<SizeFitter> m_contentSizeFitter;
    Ref<Rectangle> m_templateSpace;
    std::vector<Ref<Object>> m_visualContentSpaces;
    std::vector<Ref<CharacterCardFullSized>> m_loadedCards;
};
