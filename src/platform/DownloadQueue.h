#pragma once
#include "Http.h"
#include <list>

namespace ui {

// Downloads files two at a time, in the order asked for, and tells how far they are.
class DownloadQueue {
public:
    struct Progress {                                   // of all files since the last `Begin`
        double fraction = 0;                            // 0 to 1: of the bytes, or of the files while sizes are missing
        bool isSizeKnown = false;
        double loaded = 0, total = 0;                   // bytes
    };
    explicit DownloadQueue(Http& http) : mHttp(http) {}
    ~DownloadQueue() { Clear(); }
    void Begin();                                       // counts anew, unless something is still on its way
    void Add(const std::string& url, Http::Done);
    void Clear();                                       // nobody hears of what was on its way

    bool asksForSizes = true;                           // of all files ahead
    std::function<void(const Progress&)> onProgress;

private:
    struct File {
        std::string url;
        Http::Done done;
        int request = 0, sizeRequest = 0;
        double loaded = 0, size = 0;
        bool isSizeKnown = false, isLoaded = false;
    };
    void AskForSize(File&);
    void StartNext();
    void Finish(File&, HttpReply);
    void GiveUp(const std::string& why);                // on all that is awaited: nothing answers
    void Tell();

    static constexpr int MOST_AT_ONCE = 2;
    Http& mHttp;
    int mSilences = 0;                                  // in a row
    std::list<File> mFiles;
};

}
