#pragma once

#include "engine/core/Routine.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Tells the player how much will be downloaded, where the switches of the SegmentationService say so. The player can't
// refuse, but downloads wait for the answer. Once the start has asked for it, it also shows by itself when a bundle is
// requested in a pause.
class DownloadSizePopup : public Engine::Object, public Morvent::Singleton<DownloadSizePopup> {
 public:
  static constexpr const char* ApprovedBundleDownloadKey = "approvedBundleDownload";  // in the plain preferences
  // What the player has answered.
  NESTED_ENUM(EDiscloseSizePopupState, Seen = -1, Accepted = 0, DontShowAgain = 1);

  bool ShouldDisplayDownloadDisclosurePopup() const;
  static bool CanShowDisclosurePopup();              // not while the game loads, nor over another question
  Engine::Routine DisplayDownloadDisclosurePopup();  // for what comes while the player plays
  Engine::Routine DownloadDialogRoutine(float totalDownloadSize);

 private:
  friend Morvent::Singleton<DownloadSizePopup>;
  DownloadSizePopup();
  void HandleRequest();

  bool _isConfirmed = false;  // in this run
};

}  // namespace Quib
