#include "source/Common/Components/FOVFitter.h"

#include <algorithm>

namespace Quib {

DESCRIBE(FOVFitter, Engine::Component, Camera, MinAspectRatio, MedAspectRatio, MaxAspectRatio, MinAspectRatioFOV,
         MedAspectRatioFOV, MaxAspectRatioFOV, ExecuteOnCreation);

void FOVFitter::HandleCreation() {
  if (ExecuteOnCreation) DoFOVMath();
}

void FOVFitter::DoFOVMath() {
  if (!Camera) return;
  const auto ratio = [](Engine::Vector2 size) { return size.Y == 0 ? 0 : size.X / size.Y; };
  const float medium = ratio(MedAspectRatio);
  const float aspect = Camera->Aspect();
  const bool isNarrow = aspect < medium;
  const float from = isNarrow ? ratio(MinAspectRatio) : medium;
  const float range = (isNarrow ? medium : ratio(MaxAspectRatio)) - from;
  const float lower = isNarrow ? MinAspectRatioFOV : MedAspectRatioFOV;
  const float upper = isNarrow ? MedAspectRatioFOV : MaxAspectRatioFOV;
  const float share = range == 0 ? 0 : std::clamp((aspect - from) / range, 0.0f, 1.0f);
  Camera->FieldOfView = lower + (upper - lower) * share;
}

}  // namespace Quib
