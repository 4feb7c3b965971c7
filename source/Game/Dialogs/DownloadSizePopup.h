#pragma once

#include "engine/core/Routine.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Tells the player how much will be downloaded, if the SegmentationService has this switched on. The player can't
// refuse, but downloads wait until the popup is closed. Once the start of the game has created this object, the popup
// also opens when a bundle is requested while downloads are paused.
class DownloadSizePopup : public Engine::Object, public Morvent::Singleton<DownloadSizePopup> {
 public:
  static constexpr const char* ApprovedBundleDownloadKey = "approvedBundleDownload";  // in the unencrypted preferences
  // The player's answer.
  NESTED_ENUM(EDiscloseSizePopupState, Seen = -1, Accepted = 0, DontShowAgain = 1);

  bool ShouldDisplayDownloadDisclosurePopup() const;
  static bool CanShowDisclosurePopup();              // false while the game loads, in the intro, or over a question
  Engine::Routine DisplayDownloadDisclosurePopup();  // for downloads during the game
  Engine::Routine DownloadDialogRoutine(float totalDownloadSize);

 private:
  friend Morvent::Singleton<DownloadSizePopup>;
  DownloadSizePopup();
  void HandleRequest();

  bool _isConfirmed = false;  // since the game was started
};

}  // namespace Quib
