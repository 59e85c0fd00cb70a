/*
 * Reports the misfits that a ClipMixer lists, and a default name for which a ClipPlayer has no
 * clip; an empty name means that there is no default.
 */
#include "content/Check.h"
#include "engine/animation/ClipPlayer.h"

namespace content {
namespace {

const Check clipsFit(+[](const ClipMixer& mixer, Findings& findings) {
    for (const std::string& misfit : mixer.Misfits()) findings.Mistake(misfit);
});

const Check defaultClipExists(+[](const ClipPlayer& player, Findings& findings) {
    if (!player.DefaultName().empty() && !player.HasClip(player.DefaultName()))
        findings.Mistake("default", fmt::format("there is no clip \"{}\"", player.DefaultName()));
});

}
}
