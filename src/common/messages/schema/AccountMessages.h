#pragma once
#include "common/messages/Message.h"

// Messages between the game and its server about an account and its cloud save.
namespace GameServerAPI {

// Tells why a request to the server failed. The result of a successful request contains no ServerError.
struct ServerError {
    int code = 0;     // an Enums::ErrorTypes
    int severity = 0; // a ZoltVrisk::Server::Severity
    std::optional<std::string> msg, type;
    int localisationId = 0;
    static const MessageType s_type;
};

struct UpdateCloudSaveData {
    std::optional<std::string> saveState;
    std::int64_t newSyncTime = 0;
    static const MessageType s_type;
};

struct UpdateCloudSave {
    std::optional<UpdateCloudSaveData> saveData;
    int archiveSource = 0; // a ZoltVrisk::Server::SaveArchiveSource
    bool archiveOldVersion = false;
    std::int64_t clientDataVersion = 0;
    std::optional<std::string> saveState, accountId, platform;
    static const MessageType s_type;
};

struct UpdateCloudSaveResult {
    std::optional<ServerError> err;
    bool wasServerFileOutOfDate = false;
    std::int64_t syncTime = 0; // when the server stored the save, in Unix seconds; 0 if it did not store the save
    std::int64_t newDataVersion = 0;
    static const MessageType s_type;
};

struct DeleteAccount {
    std::optional<std::string> accountId;
    static const MessageType s_type;
};

struct DeleteAccountResult {
    std::optional<ServerError> err;
    bool linkedAppleAccount = false, linkedGoogleAccount = false;
    static const MessageType s_type;
};

struct ArchiveSave {
    std::optional<std::string> saveState;
    int archiveSource = 0;
    static const MessageType s_type;
};

struct ArchiveSaveResult {
    std::optional<ServerError> err;
    static const MessageType s_type;
};

// This message tells the server in which card event the player takes part.
struct UpdateBoostEventAnalytics {
    std::optional<std::string> boostEventId, boostEventTitle;
    static const MessageType s_type;
};

}
