#pragma once

namespace Quib {

// Whether the first tutorial is answered from replies that were recorded once, or records them.
struct TutorialRequestManager {
  static inline bool DisableOfflineTutorial = false;
  static bool UseRecordedRequests() { return _useRecordedRequests && !DisableOfflineTutorial; }
  static bool RecordRequests() { return !_useRecordedRequests && !DisableOfflineTutorial; }

 private:
  static inline bool _useRecordedRequests = true;
};

}  // namespace Quib
