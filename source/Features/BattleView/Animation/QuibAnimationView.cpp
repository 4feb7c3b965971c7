#include "source/Features/BattleView/Animation/QuibAnimationView.h"

#include "framework/Frames/EventProxy.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Effects/CharacterComponent.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"

namespace Quib {

// ---- Playing

void QuibAnimationView::PlaySceneMaestroAnimation(const Clips& clips) {
  if (clips.empty()) return;
  _clipsToPlay.assign(clips.begin(), clips.end());
  PlayNextClip();
  BeginWaiting();
}

void QuibAnimationView::PlaySceneObjectAnimation(const AnimationComponent& sceneObject, const Clips& clips,
                                                 bool useBlend, bool needToWait) {
  Play(sceneObject, clips, useBlend && sceneObject.CanBlend, needToWait);
  if (needToWait) BeginWaiting();
}

void QuibAnimationView::Play(const AnimationComponent& sceneObject, const Clips& clips, bool useBlend,
                             bool needToWait) {
  const auto buffer = sceneObject.GetAnimationBuffer();
  if (!buffer || clips.empty()) return;
  const auto listener = Engine::Bind<&QuibAnimationView::HandleSequenceEnded>(this);
  buffer->OnSequenceEnded().Remove(listener);
  std::erase(_waitedFor, buffer);
  if (needToWait) {
    buffer->OnSequenceEnded().Add(listener);
    _waitedFor.push_back(buffer);
  }
  buffer->PlayClips(clips, useBlend);
}

bool QuibAnimationView::PlayNextClip() {
  const auto root = _view.Root ? _view.Root->GetSceneComponentOfType<AnimationComponent>() : nullptr;
  if (_clipsToPlay.empty() || !root) return false;
  const Engine::Ref<Engine::Clip> next = _clipsToPlay.front();
  _clipsToPlay.pop_front();
  Play(*root, {next}, /*useBlend=*/false, /*needToWait=*/true);
  return true;
}

// ---- Waiting

void QuibAnimationView::BeginWaiting() {
  if (!_waiting.IsRunning()) _waiting = Morvent::EventProxy::StartCoroutine(WaitForAll());
}

// An object that is hidden or destroyed plays nothing and never reports its end, so waiting for it would stop the
// battle.
static bool CanPlay(const Engine::Ref<IAnimationBuffer>& buffer) {
  const auto component = buffer.As<Engine::Component>();
  return component && component->Owner().IsActiveInScene();
}

Engine::Routine QuibAnimationView::WaitForAll() {
  const auto hold = _view.Busy.Begin();
  while (true) {
    std::erase_if(_waitedFor, [](const auto& buffer) { return !CanPlay(buffer); });
    if (_waitedFor.empty() && !PlayNextClip()) co_return;
    co_await Engine::NextFrame();
  }
}

void QuibAnimationView::HandleSequenceEnded(IAnimationBuffer& buffer) { std::erase(_waitedFor, Engine::Ref(buffer)); }
void QuibAnimationView::ForceEndClip() { _waitedFor.clear(); }

}  // namespace Quib
