/*
 * Provides building blocks for moving things and running game logic: a burst-and-fly animation, a
 * drag that turns an object, a searchable list and a state machine. The animation runs itself
 * through the frame calls of MonoMgr: after Init and Burst, UpdateBurst hands over to Fly, and
 * UpdateFly goes on until the arrivals are complete or Stop is called. The state machine registers
 * nowhere, so its owner must call Do. These pieces do not use one another.
 */
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using Util = KeshPuzzlewick.SampleFrame02.Scripts.Utilities.Utilities.Utilities;

namespace KeshPuzzlewick.SampleFrame02.Scripts.Activity
{
    /// <summary>Bursts some things apart, lets them hang for a moment, and then flies them to a place.</summary>
    /// <param name="isLocal">Whether places are those below their parents.</param>
    public sealed class FlyAni(Vector3 targetPos, bool isLocal)
    {
        public List<Transform> anis = [];
        public float Speed;
        public float BurstTime = 0.3f, StopTime = 0.15f;

        /// <summary>Hears the number of each one that has arrived.</summary>
        public Action<int>? ReachBack;

        /// <summary>
        /// Both run parallel to anis: entry k belongs to thing k. So anis must be filled before
        /// Init and keep its order until the flight is over.
        /// </summary>
        private readonly List<Vector3> moveDir = [], burstDir = [];
        private float timer;
        private int count;

        /// <summary>Once all are there, or it was stopped.</summary>
        public bool IsOver { get; private set; }

        /// <summary>
        /// Adds a direction of length one towards the target for each thing, or zero for one that
        /// lies there already. Burst reads these, so this must run first.
        /// </summary>
        public void Init()
        {
            foreach (var thing in anis) moveDir.Add(Way(PlaceOf(thing)));
        }

        public void Burst()
        {
            // Fans the things out: each turns its own direction by k steps of 360 / count, in
            // whole numbers. Four things turn by 0, 90, 180 and 270; seven go in steps of 51.
            for (var k = 0; k < moveDir.Count; k++) burstDir.Add(Util.RotateZ(moveDir[k], k * (360 / moveDir.Count)));
            MonoMgr.Instance.AddUpdate(UpdateBurst);
        }

        public void UpdateBurst()
        {
            var delta = World.Current.Clock.Delta;
            // The time is tested before this frame is added, so the frame that crosses BurstTime
            // still moves in full. Then the things hang until 0.3 + 0.15 = 0.45 with the default
            // times.
            if (timer < BurstTime)
                for (var k = 0; k < anis.Count; k++) Put(anis[k], PlaceOf(anis[k]) + burstDir[k] * Speed * 0.66f * delta);
            timer += delta;
            if (timer < BurstTime + StopTime) return;
            MonoMgr.Instance.RemoveUpdate(UpdateBurst);
            Fly();
        }

        public void Fly()
        {
            count = 0;
            // The burst has moved the things, so the directions from before it no longer lead to
            // the target.
            moveDir.Clear();
            Init();
            MonoMgr.Instance.AddUpdate(UpdateFly);
        }

        public void UpdateFly()
        {
            var delta = World.Current.Clock.Delta;
            for (var k = 0; k < anis.Count && !IsOver; k++)
            {
                // Those that have arrived are inactive, so they are passed over and not counted
                // twice.
                if (anis[k] is not { IsDestroyed: false, Object.IsActive: true } thing) continue;
                var next = PlaceOf(thing) + moveDir[k] * Speed * 1.5f * delta;
                // Asks whether the target is still ahead after this step. Beyond it the way points
                // back and the product is negative; exactly on it Way gives zero. Both count as
                // arrival, so a long frame cannot overshoot: on the way from 0 to 10, a step to 9
                // flies on, while a step to 12 is put at 10.
                if (Vector3.Dot(Way(next), moveDir[k]) > 0)
                {
                    Put(thing, next);
                    continue;
                }

                Put(thing, targetPos);
                ReachBack.Tell(k);
                Reached(k);
            }
        }

        public void Reached(int index)
        {
            // Whoever heard of the arrival may have ended it all.
            if (IsOver) return;
            count++;
            anis[index].Object.SetActive(false);
            if (count < moveDir.Count) return;
            // The updates end before the things go to the pool, or this animation could still move
            // what somebody else has taken from there.
            Stop();
            foreach (var thing in anis) Pool.Instance.Push(thing.Object);
        }

        /// <summary>Ends it in whatever phase it is. What still flies is left to whoever calls this.</summary>
        public void Stop()
        {
            IsOver = true;
            // Existing makes no new manager when the game is ending. Removing a call that is not
            // registered does nothing, so the phase need not be known.
            MonoMgr.Existing?.RemoveUpdate(UpdateBurst);
            MonoMgr.Existing?.RemoveUpdate(UpdateFly);
        }

        private Vector3 Way(Vector3 from) => from == targetPos ? default : Vector3.Normalize(targetPos - from);

        private Vector3 PlaceOf(Transform thing) => isLocal ? thing.LocalPosition : thing.Position;

        private void Put(Transform thing, Vector3 place)
        {
            if (isLocal) thing.LocalPosition = place;
            else thing.Position = place;
        }
    }
}

namespace KeshPuzzlewick.SampleFrame02.Scripts.Activity._2D
{
    /// <summary>A finger on it turns the target, as if it were a wheel in the middle of the screen.</summary>
    public sealed class DragToRotation : Component, IColliderTouch
    {
        public float speed = 1;
        public Transform? target;

        private Vector2 lastMousePosition;

        /// <summary>
        /// Without this the first drag would also count the way from where the last touch ended.
        /// </summary>
        void IColliderTouch.OnTouchDown() => lastMousePosition = World.Input.Position;

        void IColliderTouch.OnTouchUp() => lastMousePosition = World.Input.Position;

        void IColliderTouch.OnTouchDrag()
        {
            var now = World.Input.Position;
            if (now == lastMousePosition || target == null) return;
            var middle = World.Device.ScreenSize / 2;
            var way = (now - lastMousePosition) * speed * 0.5f;
            // Movement along X counts by the upper or lower half, along Y by the left or right
            // one, so circling the middle keeps turning one way. At speed 1, moving 10 in X gives
            // way.X = 5: a turn of -5 where Y is above the middle, and 5 elsewhere.
            var turn = (now.Y > middle.Y ? -way.X : way.X) + (now.X < middle.X ? -way.Y : way.Y);
            target.LocalEuler += new Vector3(0, 0, turn);
            lastMousePosition = now;
        }
    }
}

namespace KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager
{
    /// <summary>A list of one kind of things, with ways to search it.</summary>
    public sealed class EntityManager<T>
    {
        private readonly List<T> _entities = [];
        private Type? _entityType;

        public EntityManager() { }

        public EntityManager(Type entityType, T entity) => (_entityType, _entities) = (entityType, [entity]);

        public Type? GetEntityType() => _entityType;

        /// <summary>
        /// The type can be set once, here or in the constructor; a later one is logged and dropped.
        /// Entities are not checked against it.
        /// </summary>
        public void SetEntityType(Type type)
        {
            if (_entityType is null) _entityType = type;
            else Log.Error("the entityMananger has set type");
        }

        public void AddEntity(T entity) => _entities.Add(entity);

        public bool RemoveEntity(T entity) => _entities.Remove(entity);

        public void RemoveEntity(int index) => _entities.RemoveAt(index);

        public T GetEntity(int index) => _entities[index];

        /// <summary>
        /// True searches from the front, false from the back. Without a match it gives the default
        /// of T, which for numbers looks like a stored 0.
        /// </summary>
        public T? GetEntity(Predicate<T> condition, bool firstOrLast) => firstOrLast ? _entities.Find(condition) : _entities.FindLast(condition);

        public List<T> GetEntities(Predicate<T> condition) => _entities.FindAll(condition);

        public void Clear() => _entities.Clear();

        public void Foreach(Action<T> action) => Foreach(action, _ => true);

        /// <summary>
        /// Both ends count: 1 to 3 visits three entities. A range that does not fit wholly is
        /// ignored without an error.
        /// </summary>
        public void Foreach(int minIndex, int maxIndex, Action<T> action)
        {
            if (minIndex < 0 || minIndex > maxIndex || maxIndex >= _entities.Count) return;
            _entities.GetRange(minIndex, maxIndex - minIndex + 1).ForEach(action);
        }

        /// <summary>
        /// Walks a new list made by FindAll, so the action may add or remove entities meanwhile. A
        /// null condition visits none.
        /// </summary>
        public void Foreach(Action<T> action, Predicate<T>? condition)
        {
            if (condition is not null) GetEntities(condition).ForEach(action);
        }

        /// <summary>
        /// Hands over the stored list itself, so getFunc can change it.
        /// </summary>
        public T Foreach(Func<List<T>, T> getFunc) => getFunc(_entities);

        public int GetCount() => _entities.Count;

        public bool Contains(T entity) => _entities.Contains(entity);
    }
}

namespace KeshPuzzlewick.SampleFrame02.Scripts.AI
{
    public interface IState
    {
        void OnEnter();

        void Do();

        void OnExit();
    }

    /// <summary>Something that a <see cref="StateMac"/> drives.</summary>
    public interface IAIObject
    {
        void AwakeAI();

        void SleepAI();

        void InitAIMac();
    }

    /// <summary>Goes from state to state when a condition holds; ways that begin anywhere are looked at first.</summary>
    public sealed class StateMac
    {
        public sealed class Transition(IState to, Func<bool> condition)
        {
            public Func<bool> Condition { get; } = condition;

            public IState To { get; } = to;
        }

        private readonly Dictionary<Type, List<Transition>> _transitions = [];
        private readonly List<Transition> _anyTransitions = [];
        private IState? _currentState;

        /// <summary>
        /// Do has no effect until the owner sets this to false; SetState works regardless.
        /// </summary>
        public bool isStopped = true;

        /// <param name="from">All states of its class begin this way.</param>
        public void AddTransition(IState from, IState to, Func<bool> condition)
        {
            if (!_transitions.TryGetValue(from.GetType(), out var ways)) _transitions[from.GetType()] = ways = [];
            ways.Add(new(to, condition));
        }

        public void AddAnyTransition(IState any, Func<bool> condition) => _anyTransitions.Add(new(any, condition));

        public void SetState(IState state)
        {
            // The old state leaves while it is still the current one, and the new one is current
            // before it enters.
            _currentState?.OnExit();
            _currentState = state;
            state.OnEnter();
        }

        /// <summary>
        /// Conditions are asked in the order they were added, and the first that holds wins.
        /// </summary>
        public Transition? GetTransition() => _anyTransitions.Find(way => way.Condition())
            ?? (_currentState is { } state ? _transitions.GetValueOrDefault(state.GetType())?.Find(way => way.Condition()) : null);

        public void Do()
        {
            if (isStopped) return;
            // One change at most for each call, and the state just entered gets its Do at once. A
            // way to the current state leaves and enters it again.
            if (GetTransition() is { } way) SetState(way.To);
            (_currentState ?? throw new InvalidOperationException("It has no state yet.")).Do();
        }
    }
}
