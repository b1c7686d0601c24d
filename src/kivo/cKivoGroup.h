#pragma once
#include "cKivoComponent.h"

// Components one after the other, with a gap; as large as they are together. Across, they align within the group.
class cKivoGroup : public cKivoComponent {
public:
    using cElements = std::vector<ui::Ref<cKivoComponent>>;
    void CleanUp() override;
    void UpdatePosition() override;
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }
    bool IsRow() const { return mIsRow; }               // else a column
    void SetGap(double gap) { mGap = gap, UpdatePosition(); }
    const cElements& Elements() const { return mElements; }     // in the order of their places
    void AddToBottom(const ui::Ref<cKivoComponent>& element) { Insert(element, mElements.size()); }
    void AddToFront(const ui::Ref<cKivoComponent>& element) { Insert(element, 0); }
    int NumberOfElements() const { return int(mElements.size()); }
    void RemoveElementAt(int index);                    // and cleans it up

protected:
    cKivoGroup(bool isRow, cElements elements, double gap);
private:
    void Insert(const ui::Ref<cKivoComponent>& element, std::size_t at);

    const bool mIsRow;
    cElements mElements;
    double mGap, mWidth = 0, mHeight = 0;
};

class cKivoHGroup : public cKivoGroup {
public:
    explicit cKivoHGroup(cElements elements = {}, double gap = 0) : cKivoGroup(true, std::move(elements), gap) {}
    std::string_view ClassName() const override { return "cKivoHGroup"; }
};

class cKivoVGroup : public cKivoGroup {
public:
    explicit cKivoVGroup(cElements elements = {}, double gap = 0) : cKivoGroup(false, std::move(elements), gap) {}
    std::string_view ClassName() const override { return "cKivoVGroup"; }
};
