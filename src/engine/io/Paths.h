#pragma once
#include <string>
#include <string_view>

// Paths and addresses as texts, with "/" between their parts. Nothing here looks at the disk.
namespace engine::Paths {

// With one slash between them, also when the second begins with one: it never leads out to the root.
std::string Join(std::string_view folder, std::string_view name);

// Of "saves/slot.1.bin": "saves", "slot.1.bin", "slot.1", ".bin".
std::string_view Folder(std::string_view path);
std::string_view FileName(std::string_view path);
std::string_view Stem(std::string_view path);
std::string_view Extension(std::string_view path);

// Whether a name from outside names a file in the folder that it is joined to, and nothing beyond.
bool IsPlainName(std::string_view name);

}
