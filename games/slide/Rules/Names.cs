using Quib;

namespace DiviveZeri.Dezi.QuibG
{
    public sealed class QuibGame : QuibRoot<QuibGame>
    {
        public override QuibCopy Copy { get; } = new("Dezi")
        {
            Languages = new("CHS", "CHT", "EN", "CHS"), ReadsCarets = false, SearchesWorld = true, ReportsForeignObjects = true, ReportsFrameRate = true,
        };
    }
}

namespace DiviveZeri.Dezi
{
    /// <summary>Fling a ball round all corners into the hole, board after board.</summary>
    public sealed class DeziEnter : QuibEnter<DeziEnter>
    {
        protected override string[] AssetsOf(int level) => ["divivezeri/dezi/entry.prefab"];
    }
}
