#pragma once

#include "source/Common/Content/Compression.h"
#include "source/Common/Storage/PlatformDefaults.h"

namespace Quib {

struct IErrorNotifier;

// The external services that installing content needs. Those that aren't set have defaults.
struct ContentServices {
  std::shared_ptr<IFile> File = std::make_shared<DefaultFile>();
  std::shared_ptr<IDirectory> Directory = std::make_shared<DefaultDirectory>();
  std::shared_ptr<IFileIO> FileIO = std::make_shared<DefaultFileIO>();
  std::shared_ptr<IEventProxy> EventProxy = std::make_shared<DefaultEventProxy>();
  std::shared_ptr<IJsonManager> JsonManager = std::make_shared<DefaultJsonManager>();
  std::shared_ptr<IPlatform> Platform = std::make_shared<DefaultPlatform>();
  std::shared_ptr<ICompressionManager> CompressionManager = std::make_shared<DefaultCompressionManager>();
  Engine::Ref<IErrorNotifier> ServiceErrorNotifier;  // null: the locator's
};

}  // namespace Quib
