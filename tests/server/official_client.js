// The original JavaScript client library plays on our server.
//   node official_client.js LIBRARIES PORT DATA_VERSION ID TOKEN NAME ID TOKEN NAME
// where LIBRARIES holds node_modules, and the rest names two players who are signed in.
const assert = require('assert')
const [libraries, port, dataVersion, ...people] = process.argv.slice(2)
global.WebSocket = require(libraries + '/node_modules/ws')
const SFS2X = require(libraries + '/node_modules/sfs2x-api')
const {SFSEvent} = SFS2X

class Player {
    constructor([id, token, name]) {
        Object.assign(this, {id, token, name, heard: [], waiting: null})
        this.sfs = new SFS2X.SmartFox({host: '127.0.0.1', port: Number(port), zone: 'QuorvansZone', useSSL: false, debug: false})
        for (const kind of ['CONNECTION', 'CONNECTION_LOST', 'LOGIN', 'LOGIN_ERROR', 'ROOM_JOIN', 'ROOM_JOIN_ERROR', 'USER_ENTER_ROOM', 'USER_EXIT_ROOM',
                            'USER_VARIABLES_UPDATE', 'PUBLIC_MESSAGE', 'PRIVATE_MESSAGE', 'EXTENSION_RESPONSE'])
            this.sfs.addEventListener(SFSEvent[kind], event => {
                this.heard.push([kind, event])
                if (this.waiting) this.waiting()
            })
    }
    // The next event of this kind; those before it are forgotten.
    async hears(kind) {
        for (;;) {
            while (this.heard.length) {
                const [is, event] = this.heard.shift()
                if (is === kind) return event
            }
            await new Promise((resolve, reject) => {
                const patience = setTimeout(() => reject(new Error(`${this.name} never hears ${kind}`)), 5000)
                this.waiting = () => { clearTimeout(patience); resolve() }
            })
        }
    }
    async logIn(token = this.token) {
        const values = new SFS2X.SFSObject()
        for (const [key, value] of [['c', 0], ['d', 0], ['e', 84], ['r', Number(dataVersion)]]) values.putInt(key, value)
        values.putBool('q', false)
        this.sfs.send(new SFS2X.LoginRequest(this.id, token, values))
    }
    async connect() {
        this.sfs.connect()
        assert((await this.hears('CONNECTION')).success)
    }
    async enter() {
        await this.connect()
        this.logIn()
        assert.equal((await this.hears('LOGIN')).data.getInt('a'), -1)
        const {user} = await this.hears('USER_VARIABLES_UPDATE')
        assert(user.isItMe)
        assert.equal(user.getVariable('DisplayName').value, this.name)
        return (await this.hears('ROOM_JOIN')).room
    }
    ask(command, values) {
        const parameters = new SFS2X.SFSObject()
        for (const [key, value] of Object.entries(values)) typeof value === 'number' ? parameters.putInt(key, value) : parameters.putUtfString(key, value)
        this.sfs.send(new SFS2X.ExtensionRequest(command, parameters))
    }
}

async function play() {
    const mira = new Player(people.slice(0, 3)), tavi = new Player(people.slice(3, 6))
    await mira.connect()
    mira.logIn('a guess')
    assert.equal((await mira.hears('LOGIN_ERROR')).errorCode, 3)
    mira.sfs.disconnect()
    await mira.hears('CONNECTION_LOST')
    const room = await mira.enter()
    assert.deepEqual([room.name, room.groupId], ['Chat1', 'Chat'])
    assert.equal((await tavi.enter()).userCount, 2)
    assert.equal((await mira.hears('USER_ENTER_ROOM')).user.getVariable('DisplayName').value, tavi.name)

    tavi.sfs.send(new SFS2X.PublicMessageRequest('Hello, Zoë'))
    for (const player of [mira, tavi]) {
        const {message, sender} = await player.hears('PUBLIC_MESSAGE')
        assert.deepEqual([message, sender.getVariable('PlayerId').value], ['Hello, Zoë', Number(tavi.id)])
    }
    tavi.sfs.send(new SFS2X.JoinRoomRequest('Nowhere'))
    assert.equal((await tavi.hears('ROOM_JOIN_ERROR')).errorCode, 22)
    tavi.sfs.send(new SFS2X.JoinRoomRequest('Chat2'))
    assert.equal((await tavi.hears('ROOM_JOIN')).room.name, 'Chat2')
    assert.equal((await mira.hears('USER_EXIT_ROOM')).user.name, tavi.id)

    tavi.ask('E.a', {a: mira.name, c: 'psst'})
    for (const player of [mira, tavi]) {
        const {message, sender, data} = await player.hears('PRIVATE_MESSAGE')
        assert.deepEqual([message, sender.getVariable('DisplayName').value, data.getUtfString('a')], ['psst', tavi.name, mira.name])
    }
    mira.ask('H.a', {a: 1})
    const {cmd, params} = await mira.hears('EXTENSION_RESPONSE')
    assert.deepEqual([cmd, JSON.parse(params.getUtfString('c'))], ['H.a', [[1, 1, 0, false]]])

    const second = new Player(people.slice(0, 3))       // the same player elsewhere
    await second.enter()
    assert.equal((await mira.hears('CONNECTION_LOST')).reason, 'kick')
}

play().then(() => process.exit(0), error => {
    console.error(error)
    process.exit(1)
})
