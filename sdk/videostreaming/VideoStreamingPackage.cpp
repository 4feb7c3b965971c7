#include "sdk/videostreaming/VideoStreamingPackage.h"

#include "sdk/core/Packages.h"
#include "sdk/videostreaming/VideoStreamingApi.h"

namespace Kestrix::VideoStreaming {

static const Packages::Entry<VideoStreamingPackage> _entry(60, "com.brisomi.sdk.videostreaming", "videostreaming",
                                                           "0.1.0");

void VideoStreamingPackage::Init() {
  auto& api = KestrixServiceFactory::GetService<VideoStreaming::VideoStreamingApi>();
  VideoStreamingApi = api;
  ServiceBehaviourRegister::Add(api);
}

}  // namespace Kestrix::VideoStreaming
