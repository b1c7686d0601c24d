#pragma once
#include "Http.h"
#include <list>

namespace ui {

// Downloads files two at a time, in the order asked for, and tells how far they are.
class DownloadQueue {
public:
    struct Progress {
        double fraction = 0;                            // of the files since the last `Begin`, 0 to 1
        bool isSizeKnown = false;                       // until then `fraction` counts files, not bytes
        double loaded = 0, total = 0;                   // bytes
    };
    explicit DownloadQueue(Http& http) : mHttp(http) {}
    ~DownloadQueue() { Clear(); }
    void Begin();                                       // counts anew, unless something is still on its way
    void Add(const std::string& url, Http::Done);
    void Clear();                                       // nobody hears of what was on its way

    bool asksForSizes = true;                           // of all files ahead, so that progress counts bytes
    std::function<void(const Progress&)> onProgress;

private:
    struct File;
    void StartNext();
    void Finish(File&, HttpReply);
    void Tell();

    Http& mHttp;
    std::list<File> mFiles;
};

}
