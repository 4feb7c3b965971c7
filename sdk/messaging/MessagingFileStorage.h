#pragma once

#include "sdk/core/BackgroundWork.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/MountPoint.h"
#include "sdk/frequencycapping/Frequency.h"

namespace Kestrix::Messaging {

// Keeps messages or placements over a restart, for each player: the service's last answer, and how often each of them
// was shown. A disk that refuses costs only that.
class MessagingFileStorage : public Engine::Object {
 public:
  void StoreStats(const std::string& id, FrequencyCapping::IFrequent& item);  // main thread
  void Reset();                                                               // all players

  // On the worker.
  void Store(const std::string& userId, const std::string& document);
  std::string Restore(const std::string& userId) const;  // "": none
  void RestoreStats(const std::string& userId, const std::string& id, FrequencyCapping::IFrequent& item) const;

 protected:
  MessagingFileStorage(MountPoint& files, std::string contentFile, std::string statsFolder)
      : _files(files), _contentFile(std::move(contentFile)), _statsFolder(std::move(statsFolder)) {}

 private:
  std::string StatsFile(const std::string& userId, const std::string& id) const;
  std::string Read(const std::string& path) const;
  void Write(const std::string& path, const std::string& text);

  MountPoint& _files;
  const std::string _contentFile, _statsFolder;
  BackgroundWork& _work = KestrixServiceFactory::GetService<BackgroundWork>();
};

struct InAppMessageFileStorage : MessagingFileStorage {
  InAppMessageFileStorage();
};
struct PlacementFileStorage : MessagingFileStorage {
  PlacementFileStorage();
};

}  // namespace Kestrix::Messaging
