#pragma once
#include "progress/saves/SaveGameTools.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Image;
class Sprite;
class Text;
}
class SaveBenefitList;

// Shows what the local save and the server's copy each have more of, the recommended one on top, and has the player
// keep one. Only a choice closes it.
class Dialog_CloudConflict : public DialogRoot {
public:
    static constexpr std::string_view DialogIdentifier = "Cloud Conflict Dialog";

    struct Side {
        Ref<Object> root, recommendBadge;
        Ref<Image> buttonFace;
        Ref<Text> dateLabel;
        Ref<SaveBenefitList> list;

        DESCRIBE(Side, void, root, recommendBadge, buttonFace, dateLabel, list)
    };

    // Ignored while it shows or waits.
    static void Display(const SaveGameTools::PropertyStoreComparison& comparison);
    static std::string LocalSaveName();

    // The save that is not recommended has to be confirmed.
    void ConflictKeepLocal() { Keep(SaveGameTools::RecommendedSource::Source1); }
    void ConflictKeepRemote() { Keep(SaveGameTools::RecommendedSource::Source2); }

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void Fill(const Side& side, bool isRecommended, std::string_view date,
              std::span<const SaveGameTools::PropertyComparison> benefits) const;
    void Keep(SaveGameTools::RecommendedSource chosen);

    // Authored
    Side m_local, m_remote;
    Ref<Text> m_localDescLabel;
    Ref<Sprite> m_recommendedFace, m_plainFace;

    std::optional<SaveGameTools::PropertyStoreComparison> m_comparisonResult; // until the player has chosen

    DESCRIBE(Dialog_CloudConflict, DialogRoot, m_local, m_remote, m_localDescLabel, m_recommendedFace, m_plainFace,
             ConflictKeepLocal, ConflictKeepRemote)
};
