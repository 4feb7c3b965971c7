/*
 * Passes the duration of each running frame to the registered recorders, one of which can belong
 * to the current banner.
 */
#include "sdk/ads/events/FpsReporter.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace Kestrix::Ads {

FpsReporter& FpsReporter::RegisterRecorder(std::shared_ptr<IFpsRecorder> recorder) {
  // Without this, a recorder registered twice would count each frame twice.
  UnregisterRecorder(recorder);
  _recorders.push_back(std::move(recorder));
  return *this;
}
FpsReporter& FpsReporter::UnregisterRecorder(const std::shared_ptr<IFpsRecorder>& recorder) {
  std::erase(_recorders, recorder);
  return *this;
}
FpsReporter& FpsReporter::ClearRecorders() {
  // Stops the banner's recorder too, but EndBanner still returns it with the frames so far.
  _recorders.clear();
  return *this;
}

void FpsReporter::StartBanner() {
  // Otherwise the previous banner's recorder would stay in the list and keep receiving frames.
  EndBanner();
  _banner = std::make_shared<BannerRecorder>();
  RegisterRecorder(_banner);
}
std::shared_ptr<FpsReporter::BannerRecorder> FpsReporter::EndBanner() {
  UnregisterRecorder(_banner);
  return std::exchange(_banner, nullptr);
}

// Skips frames while the game is paused, which have no rate.
void FpsReporter::Update() {
  float deltaTime = Engine::Time::Delta();
  // A duration of 0 would also make the recorders divide by zero.
  if (deltaTime <= 0) return;
  for (const auto& recorder : _recorders) recorder->OnFrame(deltaTime);
}

}  // namespace Kestrix::Ads
