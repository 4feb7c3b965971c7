/*
 * Counts the enabled instances in a static counter, so that a component's disabled level is faded
 * to only when the last one goes.
 */
#include "source/Features/Home/Unused/ChangeAudioMixerParameterOnActive.h"

#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ChangeAudioMixerParameterOnActive, Engine::Component, _fadeTime, _parameter, _enabledLevel, _disabledLevel);

int32_t ChangeAudioMixerParameterOnActive::enableRequests = 0;

void ChangeAudioMixerParameterOnActive::HandleEnable() {
  ++enableRequests;
  Fade(_enabledLevel);
}

void ChangeAudioMixerParameterOnActive::HandleDisable() {
  if (--enableRequests == 0) Fade(_disabledLevel);
}

void ChangeAudioMixerParameterOnActive::Fade(float level) {
  auto states = The<QuibStateManager>();
  auto mixer = AudioMixerController::Instance();
  // Elsewhere than at home the request is dropped, not postponed, though the counter has already
  // changed.
  if (mixer && states->CurrentState() == GameState::Home) {
    mixer->FadeParameterToValue(_parameter, level, float(_fadeTime));
  }
}

}  // namespace Quib
