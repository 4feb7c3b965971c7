#pragma once

#include <memory>

#include "source/Features/Tutorial/TutorialRequestLoader.h"

namespace Quib {

class EngineRequestExecutorFactory;

// Records the server's responses, so that a developer can add them to the tutorial's content.
class TutorialRequestRecorder {
 public:
  void RecordRequest(const Client::Request& request, int32_t responseCode, const Engine::Bytes& body) {
    _data.AddNewRequest(request, responseCode, body);
  }
  const TutorialRequestData& Data() const { return _data; }

 private:
  TutorialRequestData _data;
};

// Decides whether requests during the first tutorial get recorded responses, or whether their responses are recorded.
class TutorialRequestManager : public Engine::Object {
 public:
  explicit TutorialRequestManager(std::shared_ptr<EngineRequestExecutorFactory> requestExecutorFactory);

  static inline bool DisableOfflineTutorial = false;
  static bool UseRecordedRequests() { return _useRecordedRequests && !DisableOfflineTutorial; }
  static void SetUseRecordedRequests(bool useRecordedRequests) { _useRecordedRequests = useRecordedRequests; }
  static bool RecordRequests() { return !_useRecordedRequests && !DisableOfflineTutorial; }
  static void SetRecordRequests(bool recordRequests) { _useRecordedRequests = !recordRequests; }

  void InjectTutorialRequestExecutor();  // for all later requests; does nothing if the offline tutorial is disabled
  void RemoveTutorialRequestExecutor();
  // Created on first use.
  TutorialRequestLoader& RequestLoader();
  TutorialRequestRecorder& RequestRecorder();

  // Hashes of a request's endpoint and of its data, by which recorded responses are found. Recordings contain them.
  static int32_t GetRequestPathHash(const Client::Request& request);
  // 0: the request doesn't need a login, or has no data.
  static int32_t GetRequestDataHash(const Client::Request& request);
  static int32_t HashOf(std::string_view text);

 private:
  static inline bool _useRecordedRequests = true;
  std::shared_ptr<EngineRequestExecutorFactory> _requestExecutorFactory;
  std::unique_ptr<TutorialRequestLoader> _requestLoader;
  std::unique_ptr<TutorialRequestRecorder> _requestRecorder;
};

}  // namespace Quib
