#pragma once
#include "common/saves/ActiveProperties.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/text/Numbers.h"

enum class SaveTrouble : int;

// The player's progress: named texts, kept in "save.txt". Systems read theirs when LoadEvent delivers
// "OnGameDataLoaded", and store them when a save raises "OnGameDataSaveRequest". One for the world.
class PropertyStore {
public:
    using Property = PropertyList::Property;
    using LoadDelegateCallBack = Callback<bool()>; // true if it has brought the data from a server
    ENUMERATION(State, Idle, Saving, Loading, Disabled)

    // A text, a flag or a number. Dates go through Utilities::DateTimeToString.
    static void Store(std::string_view name, std::string_view value);
    template <class T>
        requires std::is_arithmetic_v<T>
    static void Store(std::string_view name, T value) {
        Store(name, ToText(value));
    }
    static void Remove(std::string_view name);
    static const ActiveProperties& GetActiveProperties();

    // One save at the end of the frame, however often it is asked for.
    static void SaveDelayed();
    // Refused, for good, unless the store is idle and both the save and the game's tuning have been loaded.
    static void SaveImmediate();
    static void SetTuningInitialised();
    // Writes what is stored, without asking the systems for their values. Every save reaches the disk a moment after
    // its frame, and a crash before leaves the one before it. Who tells others of a save awaits it first.
    static BackgroundWriter::Writing QuietSaveToFile();
    static BackgroundWriter::Writing QuietSaveRawDataToFile(std::string_view text);
    static Listeners<SaveTrouble>& OnTrouble();

    static void Load(bool loadDelegates = false);
    static void Reset();
    static void AddLoadDelegateEvent(LoadDelegateCallBack callback);
    static void RemoveLoadDelegateEvent(LoadDelegateCallBack callback);

    // Puts a text from the server in the place of store and file, and tells the systems. The empty text deletes all
    // progress. False, with nothing changed, for a text that is no save or only the start of one.
    static bool ProcessSaveString(std::string_view text);
    static bool ProcessSaveStringLite(std::string_view text); // the store alone
    // Between writing such a text to the file and telling the systems.
    static Listeners<>& OnReplaced();
    static std::string GetSaveContentsString();
    // Leaves the store alone. None for a text that is no save.
    static std::optional<PropertyList> GetPropertiesFromFileContents(std::string_view text);

    static State GetState();
    static void SetState(State state);
    static void PermanentDisablePropertyStore() { SetState(State::Disabled); }
    static bool IsSaveGameLoaded();
    static bool FilePreviouslyExisted();
    static bool GotRemoteDataInSession();
};
