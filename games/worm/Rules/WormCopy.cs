using System.Collections;
using Quib;

namespace DiviveZeri.JaroGridWorm;

/// <summary>One moment of a worm that shows the way: its cells, from the head.</summary>
[Stored]
public sealed class CopyDataList
{
    public List<Cell> list = [];
}

/// <summary>What is shown and said to those who play for the first time.</summary>
public sealed class WormCopyDataSo : Asset
{
    public List<CopyDataList> copyDataListList = [];
    public List<EUIKeyAndTutKey> keyList = [];
}

/// <summary>A shadow of the worm that shows the way again and again.</summary>
public sealed class WormCopy : QuibMono
{
    private const float GlideTime = 0.2f;

    public List<CopyDataList> dataListList = [];

    /// <summary>Seconds from one moment to the next.</summary>
    public float interval = 0.35f;

    /// <summary>One part of the shadow.</summary>
    public SceneObject? partTemplate;

    public SceneObject? head;

    private readonly List<Transform> partList = [];
    private Routine? work;

    public int curIndex { get; private set; } = -1;

    public void StartAnim()
    {
        work?.Stop();
        work = StartRoutine(Play());
    }

    public void StopAnim()
    {
        work?.Stop();
        curIndex = -1;
        Clear(0);
    }

    /// <summary>After the last moment there is nothing to see for a while.</summary>
    public void SyncNextData()
    {
        curIndex++;
        if (curIndex >= dataListList.Count) curIndex = -2;
        var cells = curIndex < 0 || dataListList.Count == 0 ? [] : dataListList[curIndex].list;
        Clear(cells.Count);
        for (var i = 0; i < cells.Count; i++)
        {
            var isNew = i == partList.Count;
            if (isNew) partList.Add(World.Instantiate(i == 0 ? head! : partTemplate!, Transform).Transform);
            var place = new Vector3(cells[i], partList[i].LocalPosition.Z);
            if (isNew || curIndex == 0) partList[i].LocalPosition = place;
            else partList[i].LocalMoveTo(place, GlideTime);
            partList[i].Object.SetActive(true);
        }
    }

    private IEnumerator Play()
    {
        while (true)
        {
            SyncNextData();
            yield return interval;
        }
    }

    private void Clear(int rest)
    {
        while (partList.Count > rest)
        {
            partList[^1].Object.Destroy();
            partList.RemoveAt(partList.Count - 1);
        }
    }
}
