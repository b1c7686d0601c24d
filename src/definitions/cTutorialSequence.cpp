/*
 * Fills a tutorial from its JSON record. Reading Sections builds the sections, and reading their
 * Steps builds the steps, so constructing one cTutorialSequence loads the whole tree.
 */
#include "cTutorialSequence.h"
#include "cRecordReader.h"
#include "json.h"

cTutorialStep::cTutorialStep(const cJson& object) {
    cRecordReader(object, "cTutorialStep").Need("StepName", StepName).Need("Type", Type).Need("Params", Params);
}

cTutorialSection::cTutorialSection(const cJson& object) {
    cRecordReader(object, "cTutorialSection").Need("SectionName", SectionName).Need("Steps", Steps);
}

cTutorialSequence::cTutorialSequence(const cJson& object) {
    cRecordReader(object, "cTutorialSequence").Need("SequenceName", SequenceName).Need("Sections", Sections);
}
