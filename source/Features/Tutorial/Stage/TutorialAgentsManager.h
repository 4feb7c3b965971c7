#pragma once

#include <map>
#include <string>
#include <vector>

#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"

namespace Quib {

enum class ETutorialCharacterBehaviour : int32_t;

// Who speaks in the tutorial, and where he stands: a place for each value of ETutorialCharacterBehaviour, from the first.
class TutorialAgents : public Engine::Component {
 public:
  std::vector<std::string> AgentsId;  // one character may have several places
  std::vector<Engine::Ref<Engine::SceneObject>> AgentsAnchor;
  void Fit(float ratio);  // on narrow screens, where balloons are wider, he is smaller
  DESCRIBED(TutorialAgents)
};

struct TutorialAgentLoadingOperation {
  int32_t LoadingsStarted = 0, LoadingsFinished = 0;
  bool Done() const { return LoadingsStarted == LoadingsFinished; }
};

// The speakers, of whom one at most can be seen.
class TutorialAgentsManager : public Engine::Object {
 public:
  using Loading = std::shared_ptr<TutorialAgentLoadingOperation>;

  TutorialAgentsManager(Engine::Ref<TutorialAgents> agents, Engine::Ref<CharacterObjectFactoryUnlock> factory);
  Loading LoadAgents();  // those who aren't there yet
  void SetAgent(ETutorialCharacterBehaviour behaviour);
  void HideCurrentAgent();
  void Release();

 private:
  void Build(const std::string& id);

  Engine::Ref<TutorialAgents> _agents;
  Engine::Ref<CharacterObjectFactoryUnlock> _factory;
  std::map<std::string, Engine::Ref<Engine::SceneObject>> _pivots;  // of each character
  std::vector<CharacterObjectFactoryUnlock::Handle> _characters;
  Engine::Ref<Engine::SceneObject> _activePivot;
  Loading _loading;
};

}  // namespace Quib
