#pragma once
#include "common/saves/PropertyList.h"
#include "core/logging/ConditionalOutput.h"
#include "engine/text/Date.h"
#include "services/server/cloudsave/PropertyStoreComparison.h"

class ActiveProperties;
class VriskServer;
struct VriskServerConnectionInfo;
namespace GameServerAPI {
struct UpdateCloudSaveResult;
}

// Keeps the server's copy of the save in step with the local one. Every login brings that copy; a sync then uploads the
// local save, replaces it, or lets the player choose. The Account owns it.
//
// What it must know of the local save stands in that save, so that both are written at once or not at all.
//
// Each player has a save of his own on the device. That of one who is not signed in lies in the folder "players", and
// goes up to his account with the next sync.
class CloudSave : public Tracked, public IConditionalLogger {
public:
    // The server's account that the save was last synced with.
    static constexpr std::string_view PropertyUserAccountKey = "UserAccountKey";
    // Whose save it is: a digest of his id with the publisher, for the server may name its accounts in its own way.
    static constexpr std::string_view PropertyPlayerKey = "PlayerKey";
    // Sync time and version of the server's copy that the save was last uploaded as, downloaded from or preferred to.
    static constexpr std::string_view SaveFileSyncedTime = "LocalSyncVriskServerTime";
    static constexpr std::string_view PropertyClientVersionKey = "NewDataVersionKey";
    // A mark that is uploaded with the save, and removed once the server has confirmed an upload. If the server's copy
    // has the same mark, it is an older state of this save, and only the reply was lost.
    static constexpr std::string_view PropertyUnconfirmedUploadKey = "UnconfirmedUploadKey";
    // Sync time of the copy that the server has enforced, for it repeats its order until an upload gets through.
    static constexpr std::string_view PropertyEnforcedCopyKey = "EnforcedCopyKey";
    // What this device has shown of live events. It stays here, whichever save wins.
    static constexpr std::string_view PropertySeenEventsKey = "SeenEvents";

    static constexpr std::int64_t AllowedCloudSyncTimeDifferenceSeconds = 2;

    // Compares the local save with the copy. Only the game knows what they hold.
    using Compare = Callback<PropertyStoreComparison(const CloudSave&)>;
    static constexpr std::string_view ConflictDialog = "Cloud Conflict Dialog"; // has the player choose between them

    CloudSave(VriskServer& server, Compare compare);

    // Always ends: after the player's choice, if he is asked, and after the upload's reply.
    Routine SyncCloudSave();
    // For the way home from a run without a connection. The player may use the menus meanwhile: he is asked nothing,
    // and his save is not replaced.
    Routine LogInAndUpload();
    // Each does nothing while one of them runs.
    Routine UseLocalSave() { return Apply(UseLocalSaveInternal()); }
    Routine UseCloudSave() { return Apply(UseCloudSaveInternal()); }
    Routine EnforceServerSave() { return Apply(EnforceServerSaveInternal()); }

    // For a player who has all data deleted: his own that was put aside before he came back.
    static void DeleteKeptSave();

    // Of the copy that the last login brought; a property that it lacks is empty.
    const PropertyList& CloudProperties() const { return m_copy.properties; }
    std::string GetCloudProperty(std::string_view name) const;
    // For the player's eyes.
    std::string GetCloudDateTimeString() const;
    std::string GetLocalDateTimeString() const;
    static std::string DeviceDescription();
    static DateTime FromUnixTime(std::int64_t seconds);

private:
    struct Copy {
        PropertyList properties;
        std::int64_t syncTime = 0; // Unix seconds; 0 if the server has none
        std::int64_t dataVersion = 0;
        bool exists = false, isEnforced = false;
        std::string unreadable; // the server's text, if it is no save
    };
    ENUMERATION(Step, Nothing, Enforce, Download, Compare, Upload)

    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);

    void UploadEarnings();
    Routine Synchronise();
    Routine Reconcile();
    Step Decide() const;
    bool IsOlderStateOfOurs() const;
    bool HasChangedAccount() const;
    bool ReplacesUnknownGame(const PropertyStoreComparison& comparison) const;
    Routine ResolveDifference();

    Routine Apply(Routine internal);
    Routine UseLocalSaveInternal();
    Routine UseCloudSaveInternal();
    Routine EnforceServerSaveInternal();

    bool CanSync() const;
    bool ReplaceLocalSave();
    bool KeepCopy() const;
    Routine Upload();
    RoutineOf<std::optional<GameServerAPI::UpdateCloudSaveResult>> Send(PropertyList save) const;

    bool IsOfAnotherPlayer() const;
    bool ChangePlayer();
    Routine HandOverOtherPlayers();

    VriskServer& m_server;
    const Compare m_compare;

    // From the last login
    bool m_connected = false;
    std::string m_userAccount;
    Copy m_copy;
    bool m_isCopyOutdated = false; // the server has refused an upload, for another device was quicker

    bool m_hasLoaded = false;
    bool m_isRemnant = false; // the save file was damaged, and there was no earlier one to use instead
    bool m_hasHandedOver = false;
    Ref<Running> m_sync, m_activeSynchronisation;
};
