#pragma once

#include "framework/Locator/Singleton.h"
#include "source/Common/Content/IStaticContentManager.h"

namespace Quib {

class IVadovSkillContentManager;
class IVadovStatsContentManager;

struct InitializeStaticContentEventArgs {
  bool WasSuccessful = false;
};
struct UpdateStaticContentEventArgs {
  bool WasSuccessful = false;
  std::vector<Engine::Ref<IStaticContentManager>> UpdatedContentManagers;  // also those whose update has failed
  bool HasAnyRequiredManagers() const;
};

// The game's access to its static content.
class IQuibStaticContentManager : public Engine::Object {
 public:
  Engine::Event<IQuibStaticContentManager&, const InitializeStaticContentEventArgs&> InitializeStaticContentFinished;
  Engine::Event<IQuibStaticContentManager&, const UpdateStaticContentEventArgs&> UpdateStaticContentFinished;

  virtual bool IsInitialized() = 0;
  virtual bool IsUpToDate() = 0;
  virtual void Initialize() = 0;
  virtual void UpdateStaticContent(const std::string& clientVersion) = 0;

  template <class T>
  Engine::Ref<T> GetManager() const {  // the first that is a T
    auto managers = GetAllManagersOfType<T>();
    return managers.empty() ? Engine::Ref<T>() : managers.front();
  }
  template <class T>
  std::vector<Engine::Ref<T>> GetAllManagersOfType() const {
    std::vector<Engine::Ref<T>> found;
    for (const auto& manager : Managers()) {
      if (T* fitting = dynamic_cast<T*>(manager.get())) found.push_back(fitting);
    }
    return found;
  }

 protected:
  virtual const std::vector<Engine::Owned<IStaticContentManager>>& Managers() const = 0;
};

// Updates all content to the versions that the server names.
class QuibStaticContentManager : public IQuibStaticContentManager, public Morvent::Singleton<QuibStaticContentManager> {
 public:
  ~QuibStaticContentManager() override;

  bool IsInitialized() override;  // once true, it stays so, as does IsUpToDate
  bool IsUpToDate() override;
  void Initialize() override;
  void UpdateStaticContent(const std::string& clientVersion) override { UpdateStaticContent(clientVersion, {}); }
  // If the request for the versions fails, `failed` is called after the error was reported to the player, and
  // UpdateStaticContentFinished isn't raised. Throws InvalidOperationError unless `Initialize` has succeeded.
  void UpdateStaticContent(const std::string& clientVersion, Engine::Callback<void()> failed);
  // Takes the server's response to that request, and runs the whole update.
  void UpdateStaticContent(const Client::TGetGameContentVersionConfigResponse& response);

  Engine::Ref<IVadovSkillContentManager> GetSkillManager() const;
  Engine::Ref<IVadovStatsContentManager> GetStatsManager() const;
  template <class T>
  void DeleteVersionFile() {  // the next update fetches that content again
    if (Engine::Ref<T> manager = GetManager<T>()) DeleteVersionFileOf(*manager);
  }

 protected:
  const std::vector<Engine::Owned<IStaticContentManager>>& Managers() const override { return _staticContentManagers; }

 private:
  friend Morvent::Singleton<QuibStaticContentManager>;
  class InitializationTracker;
  class UpdateTracker;
  QuibStaticContentManager();
  static void DeleteVersionFileOf(IStaticContentManager& manager);
  void HandleInitialized(bool wasSuccessful);
  void HandleUpdated(bool wasSuccessful, const std::vector<Engine::Ref<IStaticContentManager>>& updatedManagers);
  void ForgetFinishedTrackers();

  std::vector<Engine::Owned<IStaticContentManager>> _staticContentManagers;  // the order of every loop
  std::vector<Engine::Owned<InitializationTracker>> _initializations;
  std::vector<Engine::Owned<UpdateTracker>> _updates;
  bool _instanceInitialized = false, _isInitialized = false, _isUpToDate = false;
};

}  // namespace Quib
