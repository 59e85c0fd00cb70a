#include "menus/account/Dialog_CloudConflict.h"
#include "common/localisation/StringTable.h"
#include "core/routines/QVCoroutine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/account/Dialog_CloudConflictConfirmation.h"
#include "menus/account/SaveBenefitList.h"
#include "services/server/Account.h"

REGISTER_TYPE(Dialog_CloudConflict);

using Comparison = PropertyStoreComparison;

std::string Dialog_CloudConflict::LocalSaveName() {
    const std::string model = CloudSave::DeviceDescription();
    return model.empty() ? StringTable::GetString("CLOUD_CONFLICT_LOCAL_DATA"_text) : model;
}

void Dialog_CloudConflict::OnCreate() {
    MonoSingleton::OnCreate();
    DialogRoot::OnCreate();
}

void Dialog_CloudConflict::BeforeShow(const std::any& parameters) {
    const auto* comparison = std::any_cast<Comparison>(&parameters);
    if (!comparison) return Close();
    m_comparisonResult = *comparison;

    const CloudSave& save = Account::Current().Save();
    m_localDescLabel->SetText(LocalSaveName());
    Fill(m_local, comparison->RecommendsLocal(), save.GetLocalDateTimeString(), comparison->benefitsSource1);
    Fill(m_remote, !comparison->RecommendsLocal(), save.GetCloudDateTimeString(), comparison->benefitsSource2);
}

void Dialog_CloudConflict::AfterHide() {
    m_local.list->WipeScrollList();
    m_remote.list->WipeScrollList();
}

void Dialog_CloudConflict::Fill(const Side& side, bool isRecommended, std::string_view date,
                                std::span<const PropertyStoreComparison::PropertyComparison> benefits) const {
    if (isRecommended) side.root->MoveFirst();
    side.recommendBadge->SetActive(isRecommended);
    side.buttonFace->SetSprite(isRecommended ? m_recommendedFace : m_plainFace);
    side.dateLabel->SetText(std::string(date));
    side.list->PopulateScrollList(benefits, "+");
}

void Dialog_CloudConflict::Keep(PropertyStoreComparison::RecommendedSource chosen) {
    const std::optional<Comparison> comparison = std::exchange(m_comparisonResult, {});
    if (!comparison) return;
    const bool keepsLocal = chosen == PropertyStoreComparison::RecommendedSource::Source1;
    if (keepsLocal != comparison->RecommendsLocal()) return Dialog_CloudConflictConfirmation::Display(*comparison);

    CloudSave& save = Account::Current().Save();
    QVCoroutine::Start(keepsLocal ? save.UseLocalSave() : save.UseCloudSave());
}
