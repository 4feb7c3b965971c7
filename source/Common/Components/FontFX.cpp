#include "source/Common/Components/FontFX.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(FontFX, Engine::MeshEffect, BevelShadowColor, BevelHighlightColor, GradientStartColor, GradientEndColor);

void FontFX::Modify(Engine::VertexList&) { Engine::NotBuilt("FontFX::Modify"); }

}  // namespace Quib
