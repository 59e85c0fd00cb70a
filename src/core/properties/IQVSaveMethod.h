#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Quovell {

// Writes and reads the files of the property store. Each save identifier has a primary file and a backup.
class IQVSaveMethod {
public:
    enum class FileType { Primary, Backup };

    virtual ~IQVSaveMethod() = default;

    // Returns a number that is higher for a later save.
    virtual std::optional<std::int64_t> TryGetSaveVersion(std::string_view identifier) const = 0;
    virtual std::vector<std::string> GetAllSaveIdentifiers() const = 0;
    virtual bool SaveData(FileType type, std::string_view content, std::string_view identifier) = 0;
    virtual bool BackupData(std::string_view identifier) = 0;
    virtual void WipeSaveFile(std::string_view identifier) = 0;
    virtual void WipeAllSaveFiles() = 0;
    // Returns nothing if the file is missing or damaged. The text may be followed by padding bytes with the value 0.
    virtual std::optional<std::string> LoadData(FileType type, std::string_view identifier) const = 0;
};

}
