#include "framework/Components/Unused/MoviePlayer.h"

namespace Morvent {

DESCRIBE(MoviePlayer, Engine::Component, BGColor, DisableObjectAfterStart, EnableObjectAfterDone, PlayOnStart,
         MovieFilenames, Play);

void MoviePlayer::HandleSceneStart() {
  if (PlayOnStart) Play();
}

void MoviePlayer::Play() { StartRoutine(PlayMoviesRoutine()); }

Engine::Routine MoviePlayer::PlayMoviesRoutine() {
  if (EnableObjectAfterDone) EnableObjectAfterDone->SetActive(true);
  co_return;
}

}  // namespace Morvent
