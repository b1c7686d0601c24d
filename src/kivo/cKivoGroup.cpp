/*
 * Lays out elements in a row or a column and derives the group's size from them. The constructor,
 * Insert and RemoveElementAt change the list and then call UpdatePosition, which does nothing once
 * the group is cleaned up.
 */
#include "cKivoGroup.h"
#include <algorithm>

cKivoGroup::cKivoGroup(bool isRow, cElements elements, double gap) : mIsRow(isRow), mElements(std::move(elements)), mGap(gap) {
    for (auto& element : mElements) Add(element);
    cKivoGroup::UpdatePosition();
}

void cKivoGroup::CleanUp() {
    mElements.clear();
    cKivoComponent::CleanUp();
}

void cKivoGroup::UpdatePosition() {
    if (CleanedUp()) return;
    mWidth = mHeight = 0;
    double& length = mIsRow ? mWidth : mHeight;
    double& breadth = mIsRow ? mHeight : mWidth;
    double next = 0;
    // Walks a copy, so that an element's UpdatePosition may change the list. In a row, widths 10
    // and 20 with gap 5 give x 0 and 15, and a length of 30 + 5 = 35.
    for (auto& element : cElements(mElements)) {
        (mIsRow ? element->x : element->y) = next;
        double along = mIsRow ? element->Width() : element->Height();
        next += along + mGap;
        length += along;
        breadth = std::max(breadth, mIsRow ? element->Height() : element->Width());
        element->UpdatePosition();                      // across, within what the group measures so far
    }
    if (!mElements.empty()) length += mGap * double(mElements.size() - 1);
    cKivoComponent::UpdatePosition();
}

// at must not exceed the number of elements; when equal to it, the element is appended.
void cKivoGroup::Insert(const ui::Ref<cKivoComponent>& element, std::size_t at) {
    if (!element || CleanedUp()) return;
    Add(element);
    mElements.insert(mElements.begin() + std::ptrdiff_t(at), element);
    UpdatePosition();
}

void cKivoGroup::RemoveElementAt(int index) {
    if (index < 0 || index >= NumberOfElements()) return;
    // Keeps the element alive past the erase, for the two calls on it below.
    auto element = mElements[std::size_t(index)];
    mElements.erase(mElements.begin() + index);
    element->Remove();
    element->CleanUp();
    UpdatePosition();
}
