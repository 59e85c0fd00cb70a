/*
 * Defines the tables that describe the account messages field by field. A row ties a number and a
 * name to a struct member and can add a rule. NetworkMessageUtils finds fields by these names, so
 * a renamed row no longer matches its receiver field, which is then skipped without an error.
 */
#include "common/messages/schema/AccountMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;
// `using enum` brings in the rules but not this constant, which takes the place of a row's number.
// Among the rules, zigZag suits numbers that may be negative: -1 turns into 1, which needs one
// byte instead of five.
constexpr int jsonOnly = MessageField::jsonOnly;

// clang-format off: one line for each field
const MessageType ServerError::s_type(0x34C36C65, MessageFields<ServerError>{
    {0, "Code", &ServerError::code, zigZag},
    {1, "Severity", &ServerError::severity, zigZag},
    {2, "Msg", &ServerError::msg, required},
    {3, "Type", &ServerError::type, required},
    {4, "LocalisationId", &ServerError::localisationId, zigZag},
}, MessageType::readsJson);

const MessageType UpdateCloudSaveData::s_type(0x6AED69B3, MessageFields<UpdateCloudSaveData>{
    {0, "SaveState", &UpdateCloudSaveData::saveState, required},
    {1, "NewSyncTime", &UpdateCloudSaveData::newSyncTime},
});

// The save text has two possible places: inside SaveData, or directly in SaveState, whose row is
// jsonOnly. Setting one does not set the other.
const MessageType UpdateCloudSave::s_type(0xF3066269, MessageFields<UpdateCloudSave>{
    {0, "SaveData", &UpdateCloudSave::saveData},
    {1, "ArchiveSource", &UpdateCloudSave::archiveSource},
    {2, "ArchiveOldVersion", &UpdateCloudSave::archiveOldVersion},
    {jsonOnly, "ClientDataVersion", &UpdateCloudSave::clientDataVersion, required},
    {jsonOnly, "SaveState", &UpdateCloudSave::saveState},
    {jsonOnly, "AccountId", &UpdateCloudSave::accountId},
    {jsonOnly, "Platform", &UpdateCloudSave::platform},
});

// NewDataVersion is jsonOnly and starts at 0, so 0 can also mean that the answer did not contain
// it.
const MessageType UpdateCloudSaveResult::s_type(0x7D55E3E6, MessageFields<UpdateCloudSaveResult>{
    {0, "Err", &UpdateCloudSaveResult::err},
    {1, "WasServerFileOutOfDate", &UpdateCloudSaveResult::wasServerFileOutOfDate},
    {2, "SyncTime", &UpdateCloudSaveResult::syncTime},
    {jsonOnly, "NewDataVersion", &UpdateCloudSaveResult::newDataVersion},
}, MessageType::readsJson);

// The single row is jsonOnly, so this message has no numbered field.
const MessageType DeleteAccount::s_type(0xDD3E25E2, MessageFields<DeleteAccount>{
    {jsonOnly, "AccountId", &DeleteAccount::accountId, required},
}, MessageType::refusesLaterTags);

// Both flags are binaryOnly and start as false. After a JSON answer, false therefore does not
// prove that no account is linked.
const MessageType DeleteAccountResult::s_type(0x0241689F, MessageFields<DeleteAccountResult>{
    {0, "Err", &DeleteAccountResult::err},
    {1, "LinkedAppleAccount", &DeleteAccountResult::linkedAppleAccount, binaryOnly},
    {2, "LinkedGoogleAccount", &DeleteAccountResult::linkedGoogleAccount, binaryOnly},
}, MessageType::readsJson);

// SaveState is required here, while UpdateCloudSave leaves both of its places for the save text
// optional.
const MessageType ArchiveSave::s_type(0xA2378D3F, MessageFields<ArchiveSave>{
    {0, "SaveState", &ArchiveSave::saveState, required},
    {1, "ArchiveSource", &ArchiveSave::archiveSource},
});

const MessageType ArchiveSaveResult::s_type(0x41F5163C, MessageFields<ArchiveSaveResult>{
    {0, "Err", &ArchiveSaveResult::err},
});

const MessageType UpdateBoostEventAnalytics::s_type(0x100C2CE6, MessageFields<UpdateBoostEventAnalytics>{
    {0, "BoostEventId", &UpdateBoostEventAnalytics::boostEventId},
    {1, "BoostEventTitle", &UpdateBoostEventAnalytics::boostEventTitle},
});
// clang-format on

}
