#pragma once
#include "services/server/cloudsave/PropertyStoreComparison.h"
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
    struct Side {
        Ref<Object> root, recommendBadge;
        Ref<Image> buttonFace;
        Ref<Text> dateLabel;
        Ref<SaveBenefitList> list;

        DESCRIBE(Side, void, root, recommendBadge, buttonFace, dateLabel, list)
    };

    static std::string LocalSaveName();

    // The save that is not recommended has to be confirmed.
    void ConflictKeepLocal() { Keep(PropertyStoreComparison::RecommendedSource::Source1); }
    void ConflictKeepRemote() { Keep(PropertyStoreComparison::RecommendedSource::Source2); }

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void Fill(const Side& side, bool isRecommended, std::string_view date,
              std::span<const PropertyStoreComparison::PropertyComparison> benefits) const;
    void Keep(PropertyStoreComparison::RecommendedSource chosen);

    // Authored
    Side m_local, m_remote;
    Ref<Text> m_localDescLabel;
    Ref<Sprite> m_recommendedFace, m_plainFace;

    std::optional<PropertyStoreComparison> m_comparisonResult; // until the player has chosen

    DESCRIBE(Dialog_CloudConflict, DialogRoot, m_local, m_remote, m_localDescLabel, m_recommendedFace, m_plainFace,
             ConflictKeepLocal, ConflictKeepRemote)
};
