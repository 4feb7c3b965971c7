#include "source/Features/Tutorial/TutorialRequestManager.h"

#include "source/Game/Requests/EngineRequestExecutor.h"

namespace Quib {

TutorialRequestManager::TutorialRequestManager(std::shared_ptr<EngineRequestExecutorFactory> requestExecutorFactory)
    : _requestExecutorFactory(std::move(requestExecutorFactory)) {}

void TutorialRequestManager::InjectTutorialRequestExecutor() {
  if (!DisableOfflineTutorial) _requestExecutorFactory->SetExecutorType(ExecutorType::TutorialExecutor);
}

void TutorialRequestManager::RemoveTutorialRequestExecutor() {
  _requestExecutorFactory->SetExecutorType(ExecutorType::EngineWebRequestExecutor);
}

TutorialRequestLoader& TutorialRequestManager::RequestLoader() {
  if (!_requestLoader) _requestLoader = std::make_unique<TutorialRequestLoader>();
  return *_requestLoader;
}

}  // namespace Quib
