#pragma once

#include <memory>

#include "source/Features/Tutorial/TutorialRequestLoader.h"

namespace Quib {

class EngineRequestExecutorFactory;

// Records the server's answers for a developer, who puts them into the tutorial's content.
class TutorialRequestRecorder {
 public:
  void RecordRequest(const Client::Request& request, int32_t responseCode, const Engine::Bytes& body) {
    _data.AddNewRequest(request, responseCode, body);
  }
  const TutorialRequestData& Data() const { return _data; }

 private:
  TutorialRequestData _data;
};

// Whether the first tutorial is answered from replies that were recorded once, or records them.
class TutorialRequestManager : public Engine::Object {
 public:
  explicit TutorialRequestManager(std::shared_ptr<EngineRequestExecutorFactory> requestExecutorFactory);

  static inline bool DisableOfflineTutorial = false;
  static bool UseRecordedRequests() { return _useRecordedRequests && !DisableOfflineTutorial; }
  static void SetUseRecordedRequests(bool useRecordedRequests) { _useRecordedRequests = useRecordedRequests; }
  static bool RecordRequests() { return !_useRecordedRequests && !DisableOfflineTutorial; }
  static void SetRecordRequests(bool recordRequests) { _useRecordedRequests = !recordRequests; }

  void InjectTutorialRequestExecutor();  // for all requests from now on, unless the offline tutorial is disabled
  void RemoveTutorialRequestExecutor();
  TutorialRequestLoader& RequestLoader();  // made at their first use
  TutorialRequestRecorder& RequestRecorder();

  // By which recorded answers are found: the endpoint, and what is sent to it. Recordings hold them.
  static int32_t GetRequestPathHash(const Client::Request& request);
  static int32_t GetRequestDataHash(const Client::Request& request);  // 0: nothing is sent in a player's name
  static int32_t HashOf(std::string_view text);

 private:
  static inline bool _useRecordedRequests = true;
  std::shared_ptr<EngineRequestExecutorFactory> _requestExecutorFactory;
  std::unique_ptr<TutorialRequestLoader> _requestLoader;
  std::unique_ptr<TutorialRequestRecorder> _requestRecorder;
};

}  // namespace Quib
