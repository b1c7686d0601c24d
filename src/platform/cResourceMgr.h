// Everything that the client downloads, found by name: pictures, texts, clips, sounds, and the packs that bundle them.
#pragma once
#include "Audio.h"
#include "Bitmap.h"
#include "ClipFile.h"
#include "DownloadQueue.h"
#include <map>
#include <set>

// An asset's name is the base name of its file, whatever its kind: "assets/zip/assets_3.zip" is "assets_3". Two assets
// of one name are an error. Pictures stay packed in memory and are decoded when they are asked for.
class cResourceMgr {
public:
    using cBatchCB = std::function<void(bool success)>;
    using cErrorCB = std::function<void(const std::string& title, const std::string& message)>;

    static cResourceMgr& GetInstance();                 // of the current app
    explicit cResourceMgr(ui::Http& http);
    void Initialize(cErrorCB errorCB) { mErrorCB = std::move(errorCB); }        // told of each file that cannot be had

    // ---- loading
    // Calls back once: when all files are in, or have failed for good. That may be before it returns. Packs are given by
    // their whole address, other files by their path on the asset server. What is kept survives `Flush`.
    void LoadAssets(const std::vector<std::string>& paths, cBatchCB batchCB = {}, bool keep = false);
    bool isAssetLoading(const std::string& name) const;
    void EnableAuditSize(bool on) { mQueue.asksForSizes = on; }
    std::function<void(const ui::DownloadQueue::Progress&)> UpdateProgressCB;
    void AddAsset(const std::string& path, std::string bytes);          // as if it had been downloaded
    void Halt();                                        // the program ends: no more downloads, no more music
    bool CleanedUp = false;                             // from then on

    // ---- what is there, else null
    bool doesAssetExist(const std::string& name) const;
    ui::BitmapRef getBitmapAsset(const std::string& name);              // the language's own picture first
    ui::BitmapRef getBitmapAssetScaled(const std::string& name, double scaleX, double scaleY);
    static ui::BitmapRef ScaleBitmapData(const ui::Bitmap&, double scaleX, double scaleY);
    const std::string* getDataFileAsset(const std::string& name) const;
    ui::Audio::File getMp3Asset(const std::string& name) const;
    // While a failed batch calls back, its lost clips are there as one empty frame: whoever waits for a clip gets one.
    std::shared_ptr<ui::ClipFile> getSwfAsset(const std::string& name) const;

    // ---- letting go
    void CleanupDataFiles();                            // the data archive and all that came out of it
    void FlushLocalizedAssets();                        // the pictures of all languages that have their own
    void Flush();                                       // all but texts and what is kept

    static std::string GetAssetName(const std::string& path);           // "" for a path without one
    static bool IsProfileImage(const std::string& path);                // then its whole address is its name
    static inline std::set<std::string> ProfileImageHosts;              // none, unless a portal has them
};
