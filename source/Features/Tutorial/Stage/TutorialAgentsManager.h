#pragma once

#include <map>
#include <string>
#include <vector>

#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"

namespace Quib {

enum class ETutorialCharacterBehaviour : int32_t;

// The speakers of the tutorial, and where they stand: one entry for each value of ETutorialCharacterBehaviour that
// shows a speaker.
class TutorialAgents : public Engine::Component {
 public:
  std::vector<std::string> AgentsId;  // the same character may have several places
  std::vector<Engine::Ref<Engine::SceneObject>> AgentsAnchor;
  void Fit(float ratio);  // on narrow screens, where the balloons are wider, the speakers are smaller
  DESCRIBED(TutorialAgents)
};

struct TutorialAgentLoadingOperation {
  int32_t LoadingsStarted = 0, LoadingsFinished = 0;
  bool Done() const { return LoadingsStarted == LoadingsFinished; }
};

// Loads and shows the speakers. At most one is visible.
class TutorialAgentsManager : public Engine::Object {
 public:
  using Loading = std::shared_ptr<TutorialAgentLoadingOperation>;

  TutorialAgentsManager(Engine::Ref<TutorialAgents> agents, Engine::Ref<CharacterObjectFactoryUnlock> factory);
  Loading LoadAgents();  // loads those that aren't loaded yet
  void SetAgent(ETutorialCharacterBehaviour behaviour);
  void HideCurrentAgent();
  void Release();

 private:
  void Build(const std::string& id);

  Engine::Ref<TutorialAgents> _agents;
  Engine::Ref<CharacterObjectFactoryUnlock> _factory;
  std::map<std::string, Engine::Ref<Engine::SceneObject>> _pivots;  // by character
  std::vector<CharacterObjectFactoryUnlock::Handle> _characters;
  Engine::Ref<Engine::SceneObject> _activePivot;
  Loading _loading;
};

}  // namespace Quib
