/*
 * Reads and writes the save file, and keeps copies so that a bad file does not cost all progress.
 * Read judges the file and notes the result in m_condition. At the next write, MakeWay uses it to
 * decide whether the old file becomes the previous save, becomes the damaged copy, is simply
 * overwritten or blocks the write. Read first awaits any write in progress, because the background
 * thread changes the same file and the same m_condition.
 */
#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"

namespace {

std::string PreviousPath(std::string_view save) { return Paths::Join(Paths::Folder(save), "save.previous.txt"); }
std::string DamagedPath(std::string_view save) { return Paths::Join(Paths::Folder(save), "save.damaged.txt"); }

// If the size cannot be found, for example because the file is missing, the file does not count as
// huge, and the caller's attempt to read it decides.
bool IsHuge(const std::string& path) { return Files::Size(path).value_or(0) > std::int64_t(SaveText::largestSize); }

std::optional<PropertyList> ReadPrevious(std::string_view save) {
    const std::string path = PreviousPath(save);
    if (IsHuge(path)) return {};
    // A missing file gives an empty text, which ParseWhole refuses. A wrong checksum is not
    // refused here.
    Result<PropertyList> properties = SaveText::ParseWhole(Files::ReadText(path).value_or(""));
    if (!properties) return {};
    return *std::move(properties);
}

}

std::string SaveFile::Path() { return Paths::Join(Folders::Data(), "save.txt"); }

std::optional<PropertyList> SaveFile::Read() {
    BackgroundWriter::Await(m_path);
    m_condition = Condition::Doubtful;
    if (!Files::Exists(m_path)) return {};
    if (IsHuge(m_path)) return ReplaceDamaged("it is far larger than any save", {});

    const Result<std::string> text = Files::ReadText(m_path);
    if (!text) {
        QVOutput::LogError("The save cannot be opened, and is left alone until the next start: {}", text.error());
        // MakeWay now fails every write until a later Read, so the substitute returned below
        // cannot overwrite the real progress.
        m_condition = Condition::OutOfReach;
        m_onTrouble(SaveTrouble::CannotSave);
        return ReadPrevious(m_path).value_or(PropertyList());
    }

    Result<SaveText::Contents> contents = SaveText::Parse(*text);
    if (!contents) return ReplaceDamaged(contents.error(), {});
    if (!contents->fitsItsCount)
        return ReplaceDamaged("it has not as many properties as it says", std::move(contents->properties));
    // A wrong checksum alone does not reject the properties. They are loaded, but the condition
    // stays Doubtful, so the next write does not keep this file as the previous save.
    if (contents->fitsItsChecksum) m_condition = Condition::Good;
    return std::move(contents->properties);
}

// Copies the damaged file to "save.damaged.txt", and returns the previous save. If there is none, returns `remains`,
// the readable part of the damaged file.
PropertyList SaveFile::ReplaceDamaged(std::string_view reason, PropertyList remains) {
    QVOutput::LogError("The save is damaged: {}", reason);
    m_condition = Condition::Damaged;
    // If the copy fails, the condition stays Damaged, and the next write tries again before it
    // touches the file.
    if (const Result<> kept = MakeWay(); !kept) QVOutput::LogError(kept.error());
    if (std::optional<PropertyList> previous = ReadPrevious(m_path)) return *std::move(previous);
    m_onTrouble(SaveTrouble::ProgressLost);
    return remains;
}

BackgroundWriter::Writing SaveFile::Write(std::string_view text) {
    // Both callbacks use this object, so the destructor awaits the write.
    return BackgroundWriter::Write(m_path, text, Bind<&SaveFile::OnFailedWrite>(this),
                                   [this](const std::string&, const std::string& bytes) { return Replace(bytes); });
}

void SaveFile::OnFailedWrite(const std::string& error) {
    QVOutput::LogError("The game could not be saved: {}", error);
    m_onTrouble(SaveTrouble::CannotSave);
}

// Replace and MakeWay run on the background thread.

Result<> SaveFile::Replace(std::string_view text) {
    // Read refuses files above the same limit. The check comes first, so that the old file and its
    // copies stay as they are.
    if (text.size() > SaveText::largestSize) return Failure("it has grown so large that it could not be read again");
    Result<> outcome = MakeWay();
    if (outcome) outcome = Files::Write(m_path, text);
    if (outcome) m_condition = Condition::Good;
    return outcome;
}

// Protects the present file from the next write: keeps a good file as the previous save, and a damaged one as
// "save.damaged.txt".
Result<> SaveFile::MakeWay() {
    if (m_condition == Condition::OutOfReach) return Failure("the old save could not be opened");
    // Keep the old file as the previous save. Ignore a failure, because writing the new save is more important.
    if (m_condition == Condition::Good) (void)Files::Link(m_path, PreviousPath(m_path));
    // A Doubtful file gets no copy, so that it cannot take the place of a better previous save.
    if (m_condition != Condition::Damaged) return {};
    if (Files::Exists(m_path))
        if (Result<> kept = Files::Link(m_path, DamagedPath(m_path)); !kept) return kept;
    // The damaged file is now kept, so later writes need not copy it again.
    m_condition = Condition::Doubtful;
    return {};
}

void SaveFile::DeleteCopies() {
    // The pattern needs two dots, so "save.txt" itself does not match. A failed deletion is logged
    // and does not stop the others.
    for (const std::string& copy : Files::List(Folders::Data(), "save.*.txt").value_or(std::vector<std::string>()))
        if (const Result<> deleted = Files::Delete(copy); !deleted) QVOutput::LogError(deleted.error());
}
