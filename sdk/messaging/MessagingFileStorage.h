#pragma once

#include "sdk/core/BackgroundWork.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/MountPoint.h"
#include "sdk/frequencycapping/Frequency.h"

namespace Kestrix::Messaging {

// Stores messages or placements across restarts, for each player: the service's last response, and how often each was
// shown. If the disk fails, only these data are lost.
class MessagingFileStorage : public Engine::Object {
 public:
  void StoreStats(const std::string& id, FrequencyCapping::IFrequent& item);  // main thread
  void Reset();                                                               // deletes the data of all players

  // Used on the worker thread.
  void Store(const std::string& userId, const std::string& document);
  std::string Restore(const std::string& userId) const;  // "" if there is none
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
