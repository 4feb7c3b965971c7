/*
 * Gives a text its colour, and its outline and shadow a colour derived from it.
 */
#include "source/Game/Screens/Unused/OutlineBurn.h"

namespace Quib {

DESCRIBE(OutlineBurn, Engine::Component, TextReference, OutlineReference, ShadowReference, Brightness);

void OutlineBurn::SetColor(const Engine::Color& color) {
  if (TextReference) TextReference->Color = color;
  if (!OutlineReference || !ShadowReference) return;
  // A channel of 0.5 with a Brightness of 0.8 becomes 0.25 * 0.64 = 0.16. The alpha is not taken
  // over but set to 1.
  const Engine::Color burnt = color * color * (Brightness * Brightness);
  OutlineReference->Color = ShadowReference->Color = {burnt.R, burnt.G, burnt.B, 1};
}

}  // namespace Quib
