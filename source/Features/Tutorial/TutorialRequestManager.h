#pragma once

#include <memory>

#include "source/Features/Tutorial/TutorialRequestLoader.h"

namespace Quib {

class EngineRequestExecutorFactory;

// Whether the first tutorial is answered from replies that were recorded once, or records them.
class TutorialRequestManager : public Engine::Object {
 public:
  explicit TutorialRequestManager(std::shared_ptr<EngineRequestExecutorFactory> requestExecutorFactory);

  static inline bool DisableOfflineTutorial = false;
  static bool UseRecordedRequests() { return _useRecordedRequests && !DisableOfflineTutorial; }
  static bool RecordRequests() { return !_useRecordedRequests && !DisableOfflineTutorial; }

  void InjectTutorialRequestExecutor();  // for all requests from now on, unless the offline tutorial is disabled
  void RemoveTutorialRequestExecutor();
  TutorialRequestLoader& RequestLoader();  // made at its first use

 private:
  static inline bool _useRecordedRequests = true;
  std::shared_ptr<EngineRequestExecutorFactory> _requestExecutorFactory;
  std::unique_ptr<TutorialRequestLoader> _requestLoader;
};

}  // namespace Quib
