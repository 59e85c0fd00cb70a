#pragma once
#include "common/saves/ActiveProperties.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/text/Numbers.h"

enum class SaveTrouble : int;

// Stores the player's progress as named texts in "save.txt". Systems read their properties at the event
// "OnGameDataLoaded", and store them at the event "OnGameDataSaveRequest".
class PropertyStore {
public:
    using Property = PropertyList::Property;
    using LoadDelegateCallBack = Callback<bool()>; // returns true if it has loaded the save from a server
    ENUMERATION(State, Idle, Saving, Loading, Disabled)

    // Convert dates with Utilities::DateTimeToString first.
    static void Store(std::string_view name, std::string_view value);
    template <class T>
        requires std::is_arithmetic_v<T>
    static void Store(std::string_view name, T value) {
        Store(name, ToText(value));
    }
    static void Remove(std::string_view name);
    static const ActiveProperties& GetActiveProperties();

    // Saves once at the end of the frame, even if it is called several times.
    static void SaveDelayed();
    // Does nothing if GetState() is not Idle, or if the save or the GameData has not been loaded yet.
    static void SaveImmediate();
    static void SetTuningInitialised();
    // Writes the stored properties to the file in the background, without first asking the systems for new values.
    // Await the result before you rely on the new file.
    static BackgroundWriter::Writing QuietSaveToFile();
    static BackgroundWriter::Writing QuietSaveRawDataToFile(std::string_view text);
    static Listeners<SaveTrouble>& OnTrouble();

    static void Load(bool loadDelegates = false);
    static void Reset();
    static void AddLoadDelegateEvent(LoadDelegateCallBack callback);
    static void RemoveLoadDelegateEvent(LoadDelegateCallBack callback);

    // Replaces the player's progress by a save from the server. An empty text deletes all progress. If the text is not
    // a complete save, returns false and changes nothing.
    static bool ProcessSaveString(std::string_view text);
    // Replaces the properties in memory by those of the save `text`, but does not change the save file. Sends no event.
    static bool ProcessSaveStringLite(std::string_view text);
    // The listeners are called when a save from the server has replaced the file, after "OnGameDataLoaded".
    static Listeners<>& OnReplaced();
    static std::string GetSaveContentsString();
    // Converts the text of a save to properties, without loading them into the game. Returns nothing if the text is not
    // a save.
    static std::optional<PropertyList> GetPropertiesFromFileContents(std::string_view text);

    static State GetState();
    static void SetState(State state);
    static void PermanentDisablePropertyStore() { SetState(State::Disabled); }
    static bool IsSaveGameLoaded();
    static bool FilePreviouslyExisted();
    static bool GotRemoteDataInSession();
};
