#pragma once
#include "core/systems/MonoSingleton.h"
#include "services/server/cloudsave/PropertyStoreComparison.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Image;
class Sprite;
class Text;
}
class SaveBenefitList;

// Asks the player to keep either the local save or the server's save. Closes only when the player has chosen one.
class Dialog_CloudConflict : public MonoSingleton<Dialog_CloudConflict, Quovell::SingletonOf<DialogRoot>> {
public:
    struct Side {
        Ref<Object> root, recommendBadge;
        Ref<Image> buttonFace;
        Ref<Text> dateLabel;
        Ref<SaveBenefitList> list;

        DESCRIBE(Side, void, root, recommendBadge, buttonFace, dateLabel, list)
    };

    static std::string LocalSaveName();

    // Keeps the local save. If the server's save is recommended, first asks the player for confirmation.
    void ConflictKeepLocal() { Keep(PropertyStoreComparison::RecommendedSource::Source1); }
    void ConflictKeepRemote() { Keep(PropertyStoreComparison::RecommendedSource::Source2); }

protected:
    void OnCreate() override;
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void Fill(const Side& side, bool isRecommended, std::string_view date,
              std::span<const PropertyStoreComparison::PropertyComparison> benefits) const;
    void Keep(PropertyStoreComparison::RecommendedSource chosen);

    Side m_local, m_remote;
    Ref<Text> m_localDescLabel;
    Ref<Sprite> m_recommendedFace, m_plainFace;

    // The differences between the local save and the server's save. Empty once the player has chosen a save.
    std::optional<PropertyStoreComparison> m_comparisonResult;

    DESCRIBE(Dialog_CloudConflict, DialogRoot, m_local, m_remote, m_localDescLabel, m_recommendedFace, m_plainFace,
             ConflictKeepLocal, ConflictKeepRemote)
};
