#pragma once
#include "content/segments/Piece.h"

namespace content {

// The objects for what stands under `dressing:` in the job's source: ribbons and splines along the piece's course,
// measured and baked, each with its placement of props. `parent` is the path of the object that will hold them.
std::vector<Authored> MakeDressing(Job& job, const Piece& piece, std::string_view parent);

}
