/*
 * Holds an exclusive flock on a file named "lock" in the folder from construction to destruction.
 */
#include "engine/system/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/system/Files.h"

FolderLock::FolderLock(const std::string& folder, const std::string& advice)
    : handle(open((folder + "/lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600)) {
    if (handle < 0) throw FileError(folder + "/lock: " + std::strerror(errno));
    if (flock(handle, LOCK_EX | LOCK_NB) == 0) return;
    // A throwing constructor runs no destructor, so the handle is closed here.
    close(handle);
    throw FolderInUse(advice);
}

FolderLock::~FolderLock() {
    close(handle);
}
