#include "source/Common/Storage/FileIO.h"

#include <fstream>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"

namespace Quib {

static Engine::Bytes ReadShipped(const std::string& path) {
  try {
    return Engine::WebRequest::Fetch(path);
  } catch (const Engine::Error&) { return {}; }  // a missing file is no error
}

FileLoadOperation FileIO::LoadFromStreamingAssets(const std::string& filepath) {
  return Engine::RunInBackground([filepath] { return ReadShipped(filepath); });
}

FileExistsOperation FileIO::FileExistsInStreamingAssets(const std::string& filepath) {
  return Engine::RunInBackground([filepath] { return !ReadShipped(filepath).empty(); });
}

std::string_view FileIO::TextOf(const Engine::Bytes& bytes) {
  std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  return text;
}

FileLoadOperation FileIO::Load(const std::string& filepath) {
  if (!std::ifstream(filepath)) throw Engine::FileError(filepath + " can't be opened.", filepath);
  return Engine::RunInBackground([filepath] { return Engine::Files::ReadBytes(filepath); });
}

FileExistsOperation FileIO::FileExists(const std::string& filepath) {
  FileExistsOperation operation;
  operation.Finish(Engine::Files::Exists(filepath));
  return operation;
}

void FileIO::Save(const std::string& filepath, const Engine::Bytes& bytes) { Engine::Files::Write(filepath, bytes); }

void FileIO::WriteAllTextWithDirectory(const std::string& path, std::string_view contents) {
  try {
    Engine::Files::Write(path, contents);
  } catch (const Engine::Error&) { Engine::Log::WriteException("A text could not be stored"); }
}

}  // namespace Quib
