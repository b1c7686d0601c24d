#include "DownloadQueue.h"
#include <algorithm>

namespace ui {

void DownloadQueue::Begin() {
    if (std::ranges::all_of(mFiles, &File::isLoaded)) Clear();
}

void DownloadQueue::Clear() {
    for (const File& file : mFiles) mHttp.Cancel(file.request), mHttp.Cancel(file.sizeRequest);
    mFiles.clear();
}

void DownloadQueue::Add(const std::string& url, Http::Done done) {
    File& file = mFiles.emplace_back(File{.url = url, .done = std::move(done)});
    if (asksForSizes) AskForSize(file);
    StartNext();
}

void DownloadQueue::AskForSize(File& file) {
    file.sizeRequest = mHttp.Send({.url = file.url, .method = HttpRequest::Head}, [this, &file](HttpReply reply) {
        file.size = std::max(file.size, reply.size);
        file.isSizeKnown = true;                        // as far as it ever will be
        Tell();
    });
}

void DownloadQueue::StartNext() {
    constexpr int PATIENCE = 10;
    auto loading = std::ranges::count_if(mFiles, [](const File& file) { return file.request && !file.isLoaded; });
    for (File& file : mFiles) {
        if (loading == MOST_AT_ONCE) return;
        if (file.request) continue;
        auto progress = [this, &file](double bytes) {
            file.loaded = bytes;
            Tell();
        };
        file.request = mHttp.Send({.url = file.url, .progress = progress, .patience = PATIENCE},
                                  [this, &file](HttpReply reply) { Finish(file, std::move(reply)); });
        ++loading;
    }
}

void DownloadQueue::Finish(File& file, HttpReply reply) {
    constexpr int MOST_SILENCES = 3 * MOST_AT_ONCE;     // half a minute
    mSilences = reply.isSilence ? mSilences + 1 : 0;
    if (mSilences == MOST_SILENCES) return GiveUp(reply.error);
    Http::Done done = std::move(file.done);
    mHttp.Cancel(file.sizeRequest);
    if (reply.error.empty()) {
        file.loaded = file.size = double(reply.body.size());
        file.isLoaded = file.isSizeKnown = true;
        Tell();
    } else {
        mFiles.remove_if([&](const File& other) { return &other == &file; });
    }
    StartNext();
    done(std::move(reply));
}

void DownloadQueue::GiveUp(const std::string& why) {
    std::vector<Http::Done> waiting;
    for (File& file : mFiles)
        if (!file.isLoaded) waiting.push_back(std::move(file.done));
    Clear();
    mSilences = 0;
    for (const Http::Done& done : waiting) done({.error = why, .isFinal = true});
}

void DownloadQueue::Tell() {
    if (!onProgress) return;
    Progress progress{.isSizeKnown = true};
    for (const File& file : mFiles) {
        progress.loaded += file.loaded;
        progress.total += std::max(file.size, file.loaded);
        progress.isSizeKnown &= file.isSizeKnown;
    }
    auto loadedFiles = double(std::ranges::count(mFiles, true, &File::isLoaded));
    progress.fraction = progress.isSizeKnown && progress.total > 0 ? progress.loaded / progress.total : loadedFiles / double(mFiles.size());
    onProgress(progress);
}

}
