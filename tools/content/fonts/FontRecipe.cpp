// The recipe `font:` lists typefaces. Their files are packed unchanged, so that the game can map them into memory.
#include "content/Recipe.h"
#include "engine/ui/text/Font.h"
#include "engine/ui/text/FontFile.h"

namespace content {
namespace {

// Adds the font file to the package and returns its path there.
std::string PackFile(Job& job, const Authored& file) {
    const std::string packed = "fonts/" + file.text.substr(file.text.rfind('/') + 1);
    std::optional<std::string> bytes = job.ReadFile(file.text, &file);
    if (bytes && FontFile::IsFont(*bytes)) job.AddFile(packed, std::move(*bytes));
    else if (bytes) job.Mistake(file, fmt::format("{} is no font file", file.text));
    return packed;
}

void MakeFont(Job& job) {
    Authored faces = job.Source();
    if (!faces.IsList() || faces.IsEmpty()) return job.Mistake(faces, "a font is a list of faces");
    for (Authored& face : faces.items) {
        if (!face.Find("file")) job.Mistake(face, "a face needs a file");
        for (Authored& key : face.items)
            if (key.name == "file") key.text = PackFile(job, key);
    }
    job.AddAsset(job.Name(), "Font", Authored::Map({Field("faces", std::move(faces))}));
}

const Recipe fonts("font", &MakeFont);

}
}
