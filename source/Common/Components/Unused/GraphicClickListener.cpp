/*
 * Clears a graphic's colour when the scene starts, but lets it receive the pointer.
 */
#include "source/Common/Components/Unused/GraphicClickListener.h"

namespace Quib {

DESCRIBE(GraphicRaycastBlocker, Engine::Graphic);
DESCRIBE(GraphicClickListener, GraphicRaycastBlocker);

void GraphicRaycastBlocker::HandleSceneStart() {
  Color = {0, 0, 0, 0};
  ReceivesPointer = true;
}

}  // namespace Quib
