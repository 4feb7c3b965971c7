#pragma once

#include "app/samples/server/SampleServer.h"
#include "tests/support/GameProcess.h"
#include "tests/support/TestFolder.h"

namespace Quib {

struct NamedDevice {
  TestFolder Folder;
  NamedDevice(Samples::SampleServer& server, const std::string& name) {
    server.World()->NamedDevices.insert(name);
    Folder.Write("device", name);
  }
};

// Another player on the same server. The player's folder, and the name, which is also the device's, exist as long as
// the object.
//   Member ann(server, "ann");
struct Member : private NamedDevice, GameProcess {
  Member(Samples::SampleServer& server, const std::string& name)
      : NamedDevice(server, name), GameProcess(Folder.Path, server.Address()) {}
};

}  // namespace Quib
