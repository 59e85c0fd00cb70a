#include "menus/options/QZLevelAdjusDialogs.h"
#include "common/Quitting.h"
#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "core/wrappers/MPFile.h"
#include "engine/io/Preferences.h"

REGISTER_TYPE(QZLevelAdjusDialogs);

void QZLevelAdjusDialogs::BeforeShow(const std::any& parameters) {
    const auto* type = std::any_cast<LevelAdjusType>(&parameters);
    m_LevelAdjusType = type ? *type : LevelAdjusType::None;
}

void QZLevelAdjusDialogs::ClockOkay() {
    QVOutput::LogError("========ClockOkay==={}", NameOf(m_LevelAdjusType));
    ClearAllData();
    QVCoroutine::Start(ExitApp());
}

void QZLevelAdjusDialogs::ClearAllData() {
    PropertyStore::PermanentDisablePropertyStore(); // otherwise, quitting would save the deleted progress again
    SaveFile::DeleteCopies();
    if (const Result<> deleted = MPFile::Delete(SaveFile::Path()); !deleted) QVOutput::LogError(deleted.error());

    Preferences::DeleteAll();
    Preferences::SetInt(QZLevelAdjusTypeTag, int(m_LevelAdjusType));
    if (const Result<> saved = Preferences::Save(); !saved) QVOutput::LogError(saved.error());
}

Routine QZLevelAdjusDialogs::ExitApp() { return CallAfter(RealSeconds(0.5), &Quitting::QuitApplication); }
