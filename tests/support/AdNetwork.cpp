/*
 * Plays an ad network's part: each request is answered through Later with success, failure or
 * nothing, as the test chose in Starts and Fills. Only Refused returns false; Silence accepts the
 * request and leaves the answer to the test.
 */
#include "tests/support/AdNetwork.h"

#include <thread>

namespace Kestrix::Ads {

void AdNetwork::Later(std::function<void()> call) const {
  if (HasOwnThread) {
    // Joining at once means the callback has finished on the other thread before Later returns.
    std::thread(call).join();
  } else {
    Engine::RunOnMainThread(Engine::Bind(this, call), true);
  }
}

bool AdNetwork::Start() {
  if (Starts == Fill::Ad) Later([this] { CallListener("OnInitializationSucceeded"); });
  if (Starts == Fill::NoFill) Later([this] { CallListener("OnInitializationFailure", {"by the test"}); });
  return Starts != Fill::Refused;
}
bool AdNetwork::Load(AdType type) {
  if (Fills == Fill::Ad) Later([this, type] { ReportLoaded(type); });
  if (Fills == Fill::NoFill) Later([this, type] { ReportLoadFailed(type); });
  return Fills != Fill::Refused;
}
void AdNetwork::Show(AdType type) {
  Later([this, type] { ReportShown(type); });
}

}  // namespace Kestrix::Ads
