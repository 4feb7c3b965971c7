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

// Another player on the same server, whose game runs in a process of its own. GameProcess.h says how to write its
// commands; MemberGame.h has those for alliances. The player's folder is deleted together with the object.
//   Member ann(server, "ann");
//   EXPECT_EQ(ann.Do("create Owls"), "done");
struct Member : private NamedDevice, GameProcess {
  Member(Samples::SampleServer& server, const std::string& name)
      : NamedDevice(server, name), GameProcess(Folder.Path, server.Address()) {}
};

}  // namespace Quib
