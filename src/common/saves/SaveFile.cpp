#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"

namespace {

std::string FreePathForDamaged() {
    for (int number = 1;; ++number) {
        std::string path = Paths::Join(Folders::Data(), fmt::format("save.damaged-{}.txt", number));
        if (!Files::Exists(path)) return path;
    }
}

Result<SaveText::Contents> ReadContents() {
    const Result<std::string> text = Files::ReadText(SaveFile::Path());
    if (!text) return Failure(text.error());
    return SaveText::Parse(*text);
}

// What could be read of it is in use, but the next save would drop the rest.
void KeepCopyOfDoubtful() {
    const std::string copy = FreePathForDamaged();
    if (const Result<> copied = Files::Copy(SaveFile::Path(), copy))
        QVOutput::LogError("The save has not as many properties as it says. A copy is kept as {}", copy);
    else QVOutput::LogError("The save has not as many properties as it says. {}", copied.error());
}

}

std::string SaveFile::Path() { return Paths::Join(Folders::Data(), "save.txt"); }

std::optional<PropertyList> SaveFile::Read() {
    m_unreadableInPlace = false;
    if (!Files::Exists(Path())) return {};

    Result<SaveText::Contents> contents = ReadContents();
    if (contents) {
        if (!contents->fitsItsCount) KeepCopyOfDoubtful();
        return std::move(contents->properties);
    }
    QVOutput::LogError("The save cannot be read and is moved aside: {}", contents.error());
    m_unreadableInPlace = true;
    if (const Result<> moved = MoveUnreadableAside(); !moved) QVOutput::LogError(moved.error());
    return PropertyList();
}

void SaveFile::Write(std::string_view text) {
    Result<> outcome = MoveUnreadableAside();
    if (outcome) outcome = Files::Write(Path(), text);
    if (!outcome) QVOutput::LogError("The game could not be saved: {}", outcome.error());
}

void SaveFile::DeleteDamagedCopies() {
    for (const std::string& copy :
         Files::List(Folders::Data(), "save.damaged-*.txt").value_or(std::vector<std::string>()))
        if (const Result<> deleted = Files::Delete(copy); !deleted) QVOutput::LogError(deleted.error());
}

Result<> SaveFile::MoveUnreadableAside() {
    if (m_unreadableInPlace && Files::Exists(Path()))
        if (Result<> moved = Files::Move(Path(), FreePathForDamaged()); !moved) return moved;
    m_unreadableInPlace = false;
    return {};
}
