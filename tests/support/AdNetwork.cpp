#include "tests/support/AdNetwork.h"

#include <thread>

namespace Kestrix::Ads {

void AdNetwork::Later(std::function<void()> call) const {
  if (HasOwnThread) {
    std::thread(call).join();
  } else {
    Engine::OnMainThread(Engine::Bind(this, call), true);
  }
}

bool AdNetwork::Start() {
  if (Starts == Fill::Ad) Later([this] { Say("OnInitializationSucceeded"); });
  if (Starts == Fill::NoFill) Later([this] { Say("OnInitializationFailure", {"by the test"}); });
  return Starts != Fill::Refused;
}
bool AdNetwork::Load(AdType type) {
  if (Fills == Fill::Ad) Later([this, type] { TellLoaded(type); });
  if (Fills == Fill::NoFill) Later([this, type] { TellLoadFailed(type); });
  return Fills != Fill::Refused;
}
void AdNetwork::Show(AdType type) {
  Later([this, type] { TellShown(type); });
}

}  // namespace Kestrix::Ads
