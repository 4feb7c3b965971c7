#include "source/Features/Tutorial/TutorialRequestManager.h"

#include "client/Request.h"
#include "engine/core/Text.h"
#include "engine/files/Crypto.h"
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

template <class T>
static T& MadeOnce(std::unique_ptr<T>& made) {
  if (!made) made = std::make_unique<T>();
  return *made;
}
TutorialRequestLoader& TutorialRequestManager::RequestLoader() { return MadeOnce(_requestLoader); }
TutorialRequestRecorder& TutorialRequestManager::RequestRecorder() { return MadeOnce(_requestRecorder); }

// ---- Hashes

// Hashes the characters at even and odd positions separately. This must never change, because recordings contain the
// hashes.
int32_t TutorialRequestManager::HashOf(std::string_view text) {
  uint32_t sums[] = {5381, 5381};
  size_t position = 0;
  for (const char16_t unit : Engine::ToUtf16(text)) {
    if (unit == 0) break;
    uint32_t& sum = sums[position++ % 2];
    sum = (sum * 33) ^ unit;
  }
  return int32_t(sums[0] + sums[1] * 1566083941u);
}

int32_t TutorialRequestManager::GetRequestPathHash(const Client::Request& request) {
  std::string path = request.GetPath();
  const std::string& base = request.BasePath;
  for (size_t at = 0; !base.empty() && (at = path.find(base, at)) != std::string::npos;) path.erase(at, base.size());
  return HashOf(path);
}

// The whole body counts, with the contents of its lists.
int32_t TutorialRequestManager::GetRequestDataHash(const Client::Request& request) {
  if (!dynamic_cast<const Client::IAuthenticatedDataRequest*>(&request)) return 0;
  const Engine::Bytes body = request.GetRequestBuffer();
  return body.empty() ? 0 : HashOf(Engine::Base64(body));
}

}  // namespace Quib
