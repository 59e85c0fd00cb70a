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
    // Despite its name, this property stores a number from the server: the version of the last synced save.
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
    // Logs in and uploads the save if the player has earned something. Never shows a dialog or replaces the local save,
    // because the menus may be in use.
    Routine LogInAndUpload();
    // UseLocalSave, UseCloudSave and EnforceServerSave do nothing while one of the three is running.
    Routine UseLocalSave() { return Apply(UseLocalSaveInternal()); }
    Routine UseCloudSave() { return Apply(UseCloudSaveInternal()); }
    Routine EnforceServerSave() { return Apply(EnforceServerSaveInternal()); }

    // Deletes the player's save in the folder "players". Called when the player asks to delete all data.
    static void DeleteKeptSave();

    // Contents of the server's save.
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
        bool exists = false, isEnforced = false;
        std::string unreadable; // the server's text, if it can't be decoded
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

    // True if the latest login to the game server has succeeded.
    bool m_connected = false;
    std::string m_userAccount;
    Copy m_copy;
    bool m_isCopyOutdated = false; // the server has refused an upload because another device has uploaded a newer save

    bool m_hasLoaded = false;
    bool m_isRemnant = false; // the save contains only what could be read of a damaged file
    bool m_hasHandedOver = false;
    Ref<Running> m_sync, m_activeSynchronisation;
};
