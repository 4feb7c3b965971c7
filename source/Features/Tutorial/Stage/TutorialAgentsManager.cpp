/*
 * Loads the tutorial's characters, one for each id, on hidden pivots, and shows a speaker by
 * activating its pivot. LoadAgents starts what isn't built yet and returns a counter shared with
 * the callbacks; SetAgent calls it too, so a speaker may be chosen before any loading. After
 * Release, LoadAgents builds them again.
 */
#include "source/Features/Tutorial/Stage/TutorialAgentsManager.h"

#include "engine/ui/UiRect.h"
#include "source/Features/Tutorial/TutorialStepConfig.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TutorialAgents, Engine::Component, AgentsId, AgentsAnchor);

void TutorialAgents::Fit(float ratio) {
  for (const auto& anchor : AgentsAnchor) {
    Engine::UiRect& rect = anchor->Require<Engine::UiRect>();
    // Works on the present values, so calls add up: a ratio of 0.8 applied twice gives 0.64.
    rect.AnchoredPosition = rect.AnchoredPosition * ratio;
    anchor->SetLocalScale(anchor->LocalScale() * ratio);
  }
}

TutorialAgentsManager::TutorialAgentsManager(Engine::Ref<TutorialAgents> agents,
                                             Engine::Ref<CharacterObjectFactoryUnlock> factory)
    : _agents(std::move(agents)), _factory(std::move(factory)) {
  if (The<QuibStateManager>()->CurrentState() == GameState::Home) LoadAgents();
}

TutorialAgentsManager::Loading TutorialAgentsManager::LoadAgents() {
  if (!_loading) _loading = std::make_shared<TutorialAgentLoadingOperation>();
  for (const std::string& id : _agents->AgentsId) {
    if (!_pivots.contains(id)) Build(id);
  }
  return _loading;
}

void TutorialAgentsManager::Build(const std::string& id) {
  Engine::SceneObject& pivot = Engine::SceneObject::Create("char_base", _agents->AgentsAnchor.at(0));
  pivot.Require<Engine::UiRect>().SizeDelta = {};
  pivot.SetActive(false);
  _pivots[id] = pivot;
  // Counted before the build is ordered, so that a callback that comes at once can't put
  // LoadingsFinished ahead.
  ++_loading->LoadingsStarted;
  // The callback holds its own share of the counter, because Release may drop _loading before the
  // character arrives.
  const auto shown = [loading = _loading](const CharacterObjectFactoryUnlock::Handle& character) {
    ++loading->LoadingsFinished;
    // Null if the character's model can't be loaded: then only the balloon is shown.
    if (character) character->Instance()->SetActive(true);
  };
  _characters.push_back(_factory->BuildCharacter(id, Engine::Bind(this, shown), FigurePlace::OnPodium(pivot),
                                                 CharacterObjectFactoryUnlock::UILayer()));
}

void TutorialAgentsManager::SetAgent(ETutorialCharacterBehaviour behaviour) {
  if (behaviour == ETutorialCharacterBehaviour::NoCharacter) return;
  LoadAgents();
  // Value 1 stands for the first entry, so 3 gives index 2. If the index is beyond the list, the
  // present speaker stays.
  const auto index = size_t(std::max(int32_t(behaviour) - 1, 0));
  if (index >= _agents->AgentsId.size()) return;
  HideCurrentAgent();
  _activePivot = _pivots.at(_agents->AgentsId[index]);
  _activePivot->SetActive(true);
  // Build puts each pivot under the first anchor, so it has to be moved to the place that belongs
  // to this index.
  _activePivot->SetParent(_agents->AgentsAnchor.at(index), false);
}

void TutorialAgentsManager::HideCurrentAgent() {
  if (_activePivot) _activePivot->SetActive(false);
}

void TutorialAgentsManager::Release() {
  _loading.reset();
  for (const auto& character : _characters) character->Free();
  _characters.clear();
  for (const auto& [id, pivot] : _pivots) Engine::Destroy(pivot);
  _pivots.clear();
}

}  // namespace Quib
