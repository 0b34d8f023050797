using Quib;

namespace DiviveZeri.ZoraZav;

public enum ItemType
{
    Magnet,
    Add,
}

public enum AddItemType
{
    Add,
    Multiply,
    None,
}

/// <summary>Something was touched that changes the fish.</summary>
public readonly record struct ItemStartMsgPackage(int totalNum, ItemType type, AddItemType AddItemType, Vector3 Pos, BaseItem? item)
{
    public ItemStartMsgPackage(int totalNum, ItemType type, Vector3 pos, BaseItem? item) : this(totalNum, type, AddItemType.None, pos, item) { }

    /// <summary>What becomes of a number.</summary>
    public int ApplyTo(int fight) => AddItemType switch { AddItemType.Add => fight + totalNum, AddItemType.Multiply => fight * totalNum, _ => fight };
}

/// <summary>What it did is over.</summary>
public readonly record struct ItemMsgPackage(int totalNum, ItemType type);

/// <summary>Something to pick up, or its effect on the fish.</summary>
public class BaseItem : QuibMono
{
    [field: NotStored] public bool itemEffectDone { get; private set; }

    public virtual void SendEndItem() => itemEffectDone = true;

    /// <summary>Its object stays.</summary>
    public void EndItem() => Destroy();

    protected override void OnCreate() => itemEffectDone = false;
}

/// <summary>Adds to the number of whoever takes it, or multiplies it, and says by how much.</summary>
public sealed class BubbleAddItem : BaseItem
{
    public TextRenderer? label;
    public AddItemType type;
    public int Count;

    public void GetData(out int count, out AddItemType type) => (count, type) = (Count, this.type);

    protected override void OnChanged()
    {
        if (label != null) label.Text = type switch { AddItemType.Add => $"+{Count}", AddItemType.Multiply => $"×{Count}", _ => "" };
    }
}

/// <summary>Notices what the player's fish can pick up. It is told apart by its tag.</summary>
public sealed class DetectItem : QuibMono, ITriggerHooks
{
    [field: NotStored] public bool isPlayer { get; private set; }

    public void Init(float size_x, float size_y, bool isPlayer)
    {
        Get<BoxCollider2D>()!.Size = new(size_x, size_y);
        this.isPlayer = isPlayer;
        Object.SetActive(true);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!isPlayer || other is not Collider2D) return;
        var found = other.Object;
        if (found.Tag == ZoraZavString.FS_Bubble_Magnet_Tag) Take(new(0, ItemType.Magnet, found.Transform.Position, found.Get<BaseItem>()));
        else if (found.Tag == ZoraZavString.FS_Bubble_AddItem_Tag && found.Get<BubbleAddItem>() is { } item)
        {
            item.GetData(out var count, out var type);
            Take(new(count, ItemType.Add, type, found.Transform.Position, item));
        }

        void Take(ItemStartMsgPackage package)
        {
            found.SetActive(false);
            var messages = Root.Any<MessageCenter>()!;
            // The ropes have other numbers; theirs for a rope that was changed is the bubbles' for an item.
            if (Root.Any<FishLevelMgr>()!.GameType == ZoraZavGameType.Bubble) messages.SendMessage(BubbleMessageType.DetectItem, package);
            else messages.SendMessage(PRMessageType.DetectItem, package);
        }
    }
}
