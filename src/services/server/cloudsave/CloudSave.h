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

// Keeps the local save and the server's save in sync. A sync uploads the local save, replaces it by the server's save,
// or lets the player choose between them.
//
// Data about the last sync are stored in the save itself, so that the save and these data always match.
class CloudSave : public Tracked, public IConditionalLogger {
public:
    // This property stores the id of the server account with which the save was last synced.
    static constexpr std::string_view PropertyUserAccountKey = "UserAccountKey";
    // This property stores who owns the save, as a digest of the player's id at the publisher.
    static constexpr std::string_view PropertyPlayerKey = "PlayerKey";
    // This property stores when the server received the last synced save, in Unix seconds.
    static constexpr std::string_view SaveFileSyncedTime = "LocalSyncVriskServerTime";
    // This property stores the version number that the server gave the last synced save.
    static constexpr std::string_view PropertyClientVersionKey = "NewDataVersionKey";
    // This property marks a save whose upload the server has not confirmed.
    static constexpr std::string_view PropertyUnconfirmedUploadKey = "UnconfirmedUploadKey";
    // The server can order the game to load the server's save. This property shows that the order has been carried out.
    static constexpr std::string_view PropertyEnforcedCopyKey = "EnforcedCopyKey";

    static constexpr std::int64_t AllowedCloudSyncTimeDifferenceSeconds = 2;

    // Compares the local save with the server's save. The game provides this callback, because only the game knows what
    // saves contain.
    using Compare = Callback<PropertyStoreComparison(const CloudSave&)>;
    // This dialog lets the player choose between the local save and the server's save.
    static constexpr std::string_view ConflictDialog = "Cloud Conflict Dialog";

    CloudSave(VriskServer& server, Compare compare);

    // Syncs the local save with the server's save. If the game can't decide which save to keep, waits until the player
    // has chosen one.
    Routine SyncCloudSave();
    // UseLocalSave, UseCloudSave and EnforceServerSave do nothing while one of the three is running.
    Routine UseLocalSave() { return Apply(UseLocalSaveInternal()); }
    Routine UseCloudSave() { return Apply(UseCloudSaveInternal()); }
    Routine EnforceServerSave() { return Apply(EnforceServerSaveInternal()); }

    // Deletes the player's save in the folder "players". Called when the player asks to delete all data.
    static void DeleteKeptSave();

    const PropertyList& CloudProperties() const { return m_copy.properties; }
    // Returns an empty text if the server's save doesn't contain the property.
    std::string GetCloudProperty(std::string_view name) const;
    // Returns the upload time of the server's save, as a text for the player.
    std::string GetCloudDateTimeString() const;
    std::string GetLocalDateTimeString() const;
    static std::string DeviceDescription();
    static DateTime FromUnixTime(std::int64_t seconds);

private:
    struct Copy {
        PropertyList properties;
        std::int64_t syncTime = 0; // Unix seconds; 0 if unknown
        std::int64_t dataVersion = 0;
        bool exists = false, isReadable = false, isEnforced = false;
    };
    ENUMERATION(Step, Nothing, Enforce, Compare, Upload)

    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);

    Routine Synchronise();
    Step Decide() const;
    bool HasChangedAccount() const;
    Routine ResolveDifference();
    bool LosesProgress(const PropertyStoreComparison& comparison, bool keepsLocal) const;

    Routine Apply(Routine internal);
    Routine UseLocalSaveInternal();
    Routine UseCloudSaveInternal();
    Routine EnforceServerSaveInternal();

    bool ReplaceLocalSave();
    RoutineOf<std::optional<GameServerAPI::UpdateCloudSaveResult>> Send(PropertyList save) const;

    // Returns true if the local save doesn't belong to the player who is signed in.
    bool IsOfAnotherPlayer() const;
    bool ChangePlayer();
    Routine HandOver(std::string path, PropertyList save) const;

    VriskServer& m_server;
    const Compare m_compare;

    // From the last login
    bool m_connected = false;
    std::string m_userAccount;
    Copy m_copy;

    std::int64_t m_lastUploadTime = 0; // when the server received the last confirmed upload, in Unix seconds
    bool m_isRemnant = false;          // the save contains only what could be read of a damaged file
    Ref<Running> m_sync, m_activeSynchronisation;
};
