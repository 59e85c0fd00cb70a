#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Quovell {

// Where the property store keeps its text: one primary file and one backup for each save identifier.
class IQVSaveMethod {
public:
    enum class FileType { Primary, Backup };

    virtual ~IQVSaveMethod() = default;

    // A later save has a higher version.
    virtual std::optional<std::int64_t> TryGetSaveVersion(std::string_view identifier) const = 0;
    virtual std::vector<std::string> GetAllSaveIdentifiers() const = 0;
    virtual bool SaveData(FileType type, std::string_view content, std::string_view identifier) = 0;
    virtual bool BackupData(std::string_view identifier) = 0;
    virtual void WipeSaveFile(std::string_view identifier) = 0;
    virtual void WipeAllSaveFiles() = 0;
    // None for a file that is missing or damaged. The text may end in zero bytes.
    virtual std::optional<std::string> LoadData(FileType type, std::string_view identifier) const = 0;
};

}
