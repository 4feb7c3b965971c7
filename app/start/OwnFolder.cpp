#include "app/start/OwnFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/files/Files.h"

namespace Quib {

bool LockFolder(const std::string& path, int32_t seconds) {
  std::error_code ignored;  // an error is reported by the code that writes to the folder
  std::filesystem::create_directories(path, ignored);
  const int handle = open(path.c_str(), O_RDONLY | O_CLOEXEC);  // stays open until the program ends
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
  while (handle >= 0 && flock(handle, LOCK_EX | LOCK_NB) != 0) {
    if (std::chrono::steady_clock::now() >= end) {
      close(handle);
      return false;
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  }
  return true;
}

std::string LockFreeFolder(const std::string& path) {
  std::string free = path;
  for (int32_t i = 2; !LockFolder(free); ++i) free = path + "_" + std::to_string(i);
  return free;
}

void EmptyFolder(const std::string& path) {
  for (const auto& entry : std::filesystem::directory_iterator(path)) Engine::Files::Delete(entry.path().string());
}

}  // namespace Quib
