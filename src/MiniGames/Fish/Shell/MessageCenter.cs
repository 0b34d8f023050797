/*
 * Lets parts of the game signal each other by number instead of by reference. Handlers register
 * under an int, and SendMessage wraps number and body in a Message for those under the same
 * number. The enum overloads only cast and lead to the int versions, so equal values of different
 * enums are one channel. ProgressMgr.RestLevel empties the map before a level is built anew, so
 * whoever still wants to listen has to register again.
 */
using Quib;

namespace DiviveZeri.ZoraZav;

// All kinds share one space of numbers. Only one game runs at a time.

public enum GameMessageType
{
    MoneyChange = 1000,
    CellChange,
    SellUnit,
    BuyUnit,
    BossHit,
    ForceUnitChanged,
    StartBattle,
    UnitDie,
    MoneyGet,
    ForceDie,
    EnemyDie,
    TutFinish,
    FPSLow,
}

public enum UIMessageType
{
    /// <summary>
    /// GameMessageType.CellChange counts up from 1000 to 1001 as well, so sending either one
    /// reaches the listeners of both.
    /// </summary>
    UpdateDisplay = 1001,
}

public enum BubbleMessageType
{
    DetectItem,
    ItemDone,
    DrawExitFish,
}

public enum PRMessageType
{
    RopeChange,
    SwitchNode,
    /// <summary>
    /// Counting goes on from here, so DetectItem is 8, while RopeChange and SwitchNode are 0 and 1,
    /// the same as DetectItem and ItemDone of BubbleMessageType.
    /// </summary>
    ItemDone = 7,
    DetectItem,
}

public sealed record Message(int Type, object? Body);

/// <summary>Hands messages from one part of the game to all that listen for them.</summary>
public sealed class MessageCenter : QuibMonoSingleton<MessageCenter>
{
    private readonly Events<int> messageMap = new();

    public void RegisterListener(int type, Action<Message>? handler)
    {
        // Null is dropped before the map is touched, so a caller may pass a handler that is
        // missing.
        if (handler is not null) messageMap[type].Add(handler);
    }

    public void RegisterListener(GameMessageType type, Action<Message>? handler) => RegisterListener((int)type, handler);

    public void RegisterListener(UIMessageType type, Action<Message>? handler) => RegisterListener((int)type, handler);

    public void RegisterListener(BubbleMessageType type, Action<Message>? handler) => RegisterListener((int)type, handler);

    public void RegisterListener(PRMessageType type, Action<Message>? handler) => RegisterListener((int)type, handler);

    public void RemoveListener(int type, Action<Message>? handler)
    {
        if (handler is not null) messageMap[type].Remove(handler);
    }

    public void RemoveListener(GameMessageType type, Action<Message>? handler) => RemoveListener((int)type, handler);

    public void RemoveListener(UIMessageType type, Action<Message>? handler) => RemoveListener((int)type, handler);

    public void RemoveListener(BubbleMessageType type, Action<Message>? handler) => RemoveListener((int)type, handler);

    public void RemoveListener(PRMessageType type, Action<Message>? handler) => RemoveListener((int)type, handler);

    public void SendMessage(int type, object? body = null)
    {
        // Built once for all handlers, so they share the same Body object.
        var message = new Message(type, body);
        messageMap[type].Tell<Action<Message>>(handler => handler(message));
    }

    public void SendMessage(GameMessageType type, object? body = null) => SendMessage((int)type, body);

    public void SendMessage(UIMessageType type, object? body = null) => SendMessage((int)type, body);

    public void SendMessage(BubbleMessageType type, object? body = null) => SendMessage((int)type, body);

    public void SendMessage(PRMessageType type, object? body = null) => SendMessage((int)type, body);

    public void ClearListener() => messageMap.Clear();

    public void Clear() => ClearListener();
}
