// Reports splines, ribbons and placements of props that would stay empty in the game.
#include "content/Check.h"
#include "core/splines/ribbon/IRibbon.h"
#include "core/splines/spline/ISpline.h"
#include "run/track/scenery/ProceduralMesh_PlacementOnKnotSurface.h"

namespace content {
namespace {

void CheckKnots(const Quovell::SplineRuntimeComponent& curve, Findings& findings) {
    if (curve.KnotCount() < 2) return findings.Mistake("knots", "a spline or ribbon needs two knots or more");
    // Only neighbours are compared, so a closed curve may end where it starts. The first pair at
    // one place ends the check.
    for (int knot = 1; knot < curve.KnotCount(); ++knot)
        if (AboutEqual(curve.KnotAt(knot - 1).Position(), curve.KnotAt(knot).Position()))
            return findings.Mistake("knots", fmt::format("the knots {} and {} stand at one place", knot - 1, knot));
}

const Check splines(+[](const Quovell::ISpline& spline, Findings& findings) { CheckKnots(spline, findings); });
const Check ribbons(+[](const Quovell::IRibbon& ribbon, Findings& findings) { CheckKnots(ribbon.Centre(), findings); });

const Check placements(+[](const ProceduralMesh_Placement& placement, Findings& findings) {
    for (const std::string& error : placement.GetErrorMessages(/*needsPools=*/false)) findings.Mistake(error);
});

const Check sections(+[](const ProceduralMesh_PlacementOnKnotSurface& placement, Findings& findings) {
    const auto [start, end] = placement.Section();
    // Each centre line is tested by itself, since the lines may differ in their number of knots.
    for (const Quovell::SplineRuntimeComponent* line : placement.CentreLines()) {
        const int last = line->KnotCount() - 1;
        // The section is cut to the knots that exist. On a line with 5 knots, `last` is 4: a
        // section from -1 to 9 counts as 0 to 4 and passes, while one from 4 to WholeSurface
        // counts as 4 to 4 and is reported.
        if (std::max(start, 0) >= (end == LocationGenerator::WholeSurface ? last : std::min(end, last)))
            findings.Mistake("startKnot", "the start knot must lie before the end knot");
        if (line->Length() <= 0) findings.Mistake("its surface has never been measured; write it as `dressing:`");
    }
});

}
}
