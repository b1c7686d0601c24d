"""Tutorial sequences: what a lesson does, step by step.

A step in data/documents/tutorialSequences.json has one of three forms:
- {"Dialog": 30}: shows the dialog and waits until it is closed;
- {"In": "sceneBattle", "Do": "EndTurn", "With": {...}}: asks the scene for a step of its own and waits until the player
  has done it, or goes on at once with "Wait": false;
- {"Step": "PopScene", "With": {...}}: any other kind of step.
"""


def step(short):
    if 'Dialog' in short:
        name, kind = f"Dialog {short['Dialog']}", 'ShowDialog'
        parameters = {'DialogDefId': short['Dialog'], 'Pause': True}
    elif 'In' in short:
        name, kind = short['Do'], 'SceneSequence'
        parameters = {'Scene': short['In'], 'Sequence': name, 'SequenceParams': short.get('With', {}),
                      'WaitForAction': short.get('Wait', True)}
    else:
        name = kind = short['Step']
        parameters = short.get('With')
    return {'StepName': name, 'Type': kind, 'Params': parameters}


def sequences(content):
    return {'Tutorials': [
        {'SequenceName': name, 'Sections': [
            {'SectionName': section, 'Steps': [step(short) for short in steps]} for section, steps in sections.items()]}
        for name, sections in content.document('tutorialSequences').items()]}
