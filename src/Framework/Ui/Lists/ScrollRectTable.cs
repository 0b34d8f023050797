namespace UI.UiExtend;

public enum Direction
{
    Down,
    Up,
}

/// <summary>How a tile comes in.</summary>
public enum ANIM_TYPE
{
    none,
    scale,
    rightToLeft,
    downToUp,
}

/// <summary>
/// Shows a long table of a script with a few tiles. Those that scroll out of sight are handed to the records that come in; each is hidden
/// at once, and filled by the script when its turn comes. Records count from 0 here and from 1 in scripts.
/// </summary>
[Requires(typeof(Rectangle))]
public partial class ScrollRectTable : Component
{
    private const float OutOfSight = -10000;
    private const float AnimationTime = 0.2f;
    private const float WayUp = 200, WayLeft = 100, FirstScale = 0.8f;
    private const int Free = -1;

    public Direction direction;

    /// <summary>What the scroll view moves; by default this object.</summary>
    public Rectangle? moveContainer;

    /// <summary>The template, which has its pivot in its middle; by default the first below.</summary>
    public ScrollRectItem? tileItem;

    /// <summary>Seen while there are no records.</summary>
    public SceneObject? emptyItem;

    /// <summary>How many tiles there are; one more than can be seen at a time.</summary>
    public int pageSize = 5;

    /// <summary>How many are filled in a frame; below 1 one in several frames.</summary>
    public float renderPerFrames = 1;

    /// <summary>0 for a row, else for a list that goes down.</summary>
    public int columns;

    /// <summary>Before the first and between all.</summary>
    public Vector2 padding;

    /// <summary>Up to 1 a share of the list's width; 0 for the template's own.</summary>
    public Vector3 tileSize = Vector3.UnitZ;
    public ANIM_TYPE anim;

    /// <summary>Tiles, and the record of each. A copy of the list takes over those of its own.</summary>
    public List<ScrollRectItem> repositionTileList = [];
    public List<int> repositionTileIndexList = [];

    [NotStored]
    public bool mStarted;

    /// <summary>Tiles whose turn to be filled is still to come, each once.</summary>
    private readonly Queue<int> preRenderList = new();
    [Stored] private Vector2 beginPosition;

    /// <summary>How large the content was made, and how large its records have made it since: shares are those of the first.</summary>
    [Stored] private Vector2 givenSize;
    [Stored] private Vector2 laidSize;
    private int lastHeadIndex;

    /// <summary>Where scripts have sent it before it was seen: until then its tiles have no size.</summary>
    private int firstWanted;

    private float renderframs;

    public int recordCount { get; private set; }

    /// <summary>How many records the content was moved by; below 0 in lists that go up or down.</summary>
    public int headIndex { get; private set; }

    /// <summary>The first record that has a tile.</summary>
    public int currFirstIndex { get; private set; }

    /// <summary>A tile's size.</summary>
    [field: NotStored] public Rect itemRect { get; set; }

    /// <summary>The corner of the content from which records are counted.</summary>
    private Vector2 Start => new(0, IsGoingUp ? 0 : 1);

    private bool IsGoingUp => columns != 0 && direction == Direction.Up;

    /// <summary>A tile and the way to the next one.</summary>
    private Vector2 Step => itemRect.Size + padding;

    /// <summary>Measures the tiles and the content anew. Tiles are filled by the next <see cref="Refresh(int, int)"/>.</summary>
    public void CalcBounds()
    {
        if (tileItem == null || tileItem.Transform is not Rectangle template) return;
        MeasureContent();
        var size = template.SizeDelta;
        var width = moveContainer == Transform ? givenSize.X : ((Rectangle)Transform).Width;
        if (tileSize.X is > 0 and <= 1) template.SizeDelta = size = size with { X = width * tileSize.X };
        else if (tileSize.X > 1) size.X = tileSize.X;
        if (tileSize.Y > 0) size.Y = tileSize.Y;
        if (moveContainer != null && columns is 0 or 1)
        {
            // A template that spans its list does so in the direction in which there is only one.
            var (across, along) = (1 - columns, columns);
            if (template.AnchorMax[across] - template.AnchorMin[across] >= 0.999f)
            {
                size[across] = givenSize[across];
                if (size[along] <= 0) size[along] = givenSize[along];
            }
        }

        itemRect = new(0, 0, size.X, size.Y);
    }

    public void CalcPage()
    {
        recordCount = CountData();
        SetRangeSymbol(recordCount);
    }

    /// <summary>Makes the content as large as so many records.</summary>
    public void SetRangeSymbol(int itemCount)
    {
        if (moveContainer == null) return;
        var (across, down) = columns < 1 ? (itemCount, 1) : (columns, (itemCount + columns - 1) / columns);
        moveContainer.Pivot = Start;
        MeasureContent();
        moveContainer.Size = padding + Step * new Vector2(across, down);
        laidSize = moveContainer.Size;
    }

    /// <summary>Hides all tiles and frees them.</summary>
    public void Clear()
    {
        for (var i = 0; i < repositionTileList.Count; i++)
        {
            PreRender(repositionTileList[i], i);
            repositionTileIndexList[i] = Free;
        }
    }

    /// <summary>Fills records of the window again.</summary>
    /// <param name="begin">Below 0 goes back to the top.</param>
    /// <param name="end">The last one; -1 for all in the window.</param>
    public void Refresh(int begin, int end)
    {
        if (!mStarted) return;
        if (begin < 0)
        {
            MoveTo(beginPosition);
            currFirstIndex = 0;
            // Whoever then scrolls to where the list just was must see it move.
            lastHeadIndex = 0;
            Clear();
            ClearPreRenderList();
            Scroll(0, true);
        }
        else
        {
            begin = Math.Clamp(begin, currFirstIndex, currFirstIndex + pageSize);
            DoRefresh(begin, end == -1 ? Math.Min(begin + pageSize, recordCount) : end);
            HideLost();
        }

        CheckShowEmpty();
    }

    /// <summary>Fills one tile again.</summary>
    public void Refresh(ScrollRectItem item)
    {
        if (GetIndex(item) is >= 0 and var index) PreRefresh(index, currFirstIndex, currFirstIndex, true);
    }

    /// <summary>The record of a tile; below 0 for one that has none or is not from here.</summary>
    public int GetIndex(ScrollRectItem item)
    {
        var place = repositionTileList.IndexOf(item);
        return place < 0 ? Free : repositionTileIndexList[place];
    }

    public void DoRefresh(int begin, int end)
    {
        for (var index = Math.Max(begin, currFirstIndex); index <= end; index++) PreRefresh(index, currFirstIndex, currFirstIndex, true);
    }

    public void CheckShowEmpty()
    {
        if (emptyItem != null) emptyItem.SetActive(recordCount < 1);
    }

    /// <summary>Moves a record to the start.</summary>
    public void ScrollTo(int index)
    {
        index = Math.Max(index, 0);
        if (mStarted) GoTo(index);
        else firstWanted = index;
        onScrollToComplete?.ToListener<Action>()();
    }

    /// <summary>Lets the window begin at another record.</summary>
    public void Scroll(int newHead, bool force)
    {
        newHead = Math.Clamp(newHead, 0, recordCount);
        var before = currFirstIndex;
        if (newHead == before && !force) return;
        for (var index = newHead; index < newHead + pageSize; index++) PreRefresh(index, newHead, before, force);
        currFirstIndex = newHead;
    }

    /// <summary>
    /// Finds a tile for a record that has come into the window. Records at one end take the tiles of those that left at the other.
    /// </summary>
    public void PreRefresh(int i, int newHeadIndex, int currIndex, bool force)
    {
        if (repositionTileList.Count < pageSize && tileItem != null)
        {
            repositionTileList.Add(MakeTile(tileItem));
            repositionTileIndexList.Add(Free);
        }

        if (!force && i >= currIndex && i < currIndex + pageSize) return;
        var giver = newHeadIndex == currIndex ? i : newHeadIndex + currIndex + pageSize - 1 - i;
        var tile = GetItemAndSetPreRender(giver, i);
        if (tile != null) PreRender(tile, i);
    }

    /// <summary>Hands a tile from one record to another, or takes a free one.</summary>
    public ScrollRectItem? GetItemAndSetPreRender(int currIndex, int newIndex)
    {
        var place = repositionTileIndexList.IndexOf(currIndex);
        if (place < 0) place = repositionTileIndexList.IndexOf(Free);
        if (place < 0) return null;
        // Scripts may destroy one together with what it showed.
        if (repositionTileList[place] == null && tileItem != null) repositionTileList[place] = MakeTile(tileItem);
        repositionTileIndexList[place] = newIndex;
        // One that waits already is filled for the record that it has by then.
        if (!preRenderList.Contains(place)) preRenderList.Enqueue(place);
        return repositionTileList[place];
    }

    /// <summary>Hides a tile until it is filled.</summary>
    public void PreRender(ScrollRectItem item, int index)
    {
        if (item == null) return;
        if (onPreRender is null) onLocalPreRender(item, index);
        else CallWithRecord(onPreRender, item, index);
    }

    public void onLocalPreRender(ScrollRectItem item, int index)
    {
        if (anim != ANIM_TYPE.none) item.Transform.KillTweens();
        item.Transform.LocalPosition = item.Transform.LocalPosition with { X = OutOfSight };
    }

    public void ClearPreRenderList() => preRenderList.Clear();

    public void RenderItem()
    {
        if (renderPerFrames >= 1)
        {
            for (var i = 0; i < renderPerFrames; i++) Render();
        }
        else if ((renderframs += renderPerFrames) >= 1)
        {
            renderframs = 0;
            Render();
        }

        onItemRenderComplete?.ToListener<Action>()();
    }

    /// <summary>Places and fills the next tile.</summary>
    public void Render()
    {
        while (preRenderList.TryDequeue(out var place))
        {
            var index = repositionTileIndexList[place];
            if (index < 0 || index >= recordCount) continue;
            var tile = repositionTileList[place];
            if (tile == null) continue;
            SetPosition((Rectangle)tile.Transform, index);
            if (onItemRender is not null) CallWithRecord(onItemRender, tile, index);
            onItemRenderCS?.Invoke(tile, index + 1, GetDataFromIndex(index));
            return;
        }
    }

    public void SetPosition(Rectangle trans, int index)
    {
        if (trans.Parent != Transform) trans.SetParent(Transform, keepPose: false);
        var (row, column) = columns == 0 ? (0, index) : (index / columns, index % columns);
        var middle = padding + Step * new Vector2(column, row) + itemRect.Size / 2;
        var place = new Vector3(middle.X, IsGoingUp ? middle.Y : -middle.Y, trans.LocalPosition.Z);
        trans.LocalPosition = place;
        switch (anim)
        {
            case ANIM_TYPE.downToUp:
                trans.LocalPosition = place with { Y = place.Y - WayUp };
                trans.LocalMoveTo(place, AnimationTime).Ease(Ease.QuartOut).RealTime();
                break;
            case ANIM_TYPE.rightToLeft:
                trans.LocalPosition = place with { X = place.X - WayLeft };
                trans.LocalMoveTo(place, AnimationTime).Ease(Ease.QuartOut).RealTime();
                break;
            case ANIM_TYPE.scale:
                trans.LocalScale = new(FirstScale);
                trans.ScaleTo(1, AnimationTime).Ease(Ease.BackOut).RealTime();
                break;
        }
    }

    /// <summary>Ends all tiles.</summary>
    public void ItemsDispose() => OnItemsDispose();

    public void OnItemsDispose()
    {
        for (var i = 0; i < repositionTileList.Count; i++) ItemDispose(repositionTileList[i], i);
        repositionTileList.Clear();
        repositionTileIndexList.Clear();
        ClearPreRenderList();
        onItemRender = null;
    }

    public void ItemDispose(ScrollRectItem item, int index)
    {
        onItemDispose?.ToListener<Action<ScrollRectItem, int>>()(item, index + 1);
        if (item != null) item.Object.DestroyNow();
    }

    protected override void OnStart()
    {
        mStarted = true;
        if (moveContainer == null) moveContainer = Transform as Rectangle;
        if (tileItem == null) tileItem = Object.GetBelow<ScrollRectItem>(true);
        if (moveContainer != null)
        {
            if (repositionTileList.Count > 0) moveContainer.AnchoredPosition = beginPosition;
            beginPosition = moveContainer.AnchoredPosition;
            moveContainer.Pivot = Start;
            if (tileItem != null) onLocalPreRender(tileItem, 0);
        }

        Clear();
        CalcBounds();
        if (_data is null) return;
        SetRangeSymbol(recordCount);
        Scroll(0, true);
        CheckShowEmpty();
        if (firstWanted > 0) GoTo(firstWanted);
    }

    protected override void OnUpdate()
    {
        if (moveContainer == null || _data is null || columns < 0) return;
        var moved = moveContainer.AnchoredPosition - beginPosition;
        if (columns == 0)
        {
            headIndex = (int)(-moved.X / Step.X);
            Scroll(headIndex, false);
        }
        else
        {
            headIndex = columns * (int)((IsGoingUp ? moved.Y : -moved.Y) / Step.Y);
            if (headIndex != lastHeadIndex) Scroll(-headIndex, false);
        }

        lastHeadIndex = headIndex;
    }

    protected override void OnLateUpdate()
    {
        if (preRenderList.Count > 0) RenderItem();
    }

    /// <summary>Hides the tiles of records that were taken out.</summary>
    private void HideLost()
    {
        for (var i = 0; i < repositionTileList.Count; i++)
            if (repositionTileIndexList[i] >= recordCount) PreRender(repositionTileList[i], repositionTileIndexList[i]);
    }

    /// <summary>Whoever else changes its size gives it a new one.</summary>
    private void MeasureContent()
    {
        if (moveContainer == null) return;
        var size = moveContainer.Size;
        if (size.X != laidSize.X) givenSize.X = size.X;
        if (size.Y != laidSize.Y) givenSize.Y = size.Y;
    }

    private void GoTo(int index)
    {
        var place = beginPosition;
        if (columns == 0) place.X -= Step.X * index;
        else place.Y += (padding.Y + Step.Y * (index / columns)) * (IsGoingUp ? -1 : 1);
        if (columns >= 0) MoveTo(place);
    }

    private void MoveTo(Vector2 place)
    {
        if (moveContainer == null) return;
        moveContainer.AnchoredPosition = place;
        // One that still glides after a flick would carry it on from there.
        var view = moveContainer.Object.GetAbove<ScrollView>();
        if (view != null) view.Stop();
    }

    private ScrollRectItem MakeTile(ScrollRectItem template)
    {
        var tile = World.Instantiate(template.Object, Transform);
        tile.SetActive(true);
        if (tile.Transform is Rectangle place)
        {
            // Held at the corner from which records are counted, so that more records do not move it.
            if (place.AnchorMin == place.AnchorMax) place.AnchorMin = place.AnchorMax = Start;
        }

        return tile.Get<ScrollRectItem>()!;
    }
}
