import { computed, reactive } from 'vue';
import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { assign } from '@edit/framework/records/assign';
import type AddressView from '@edit/kit/AddressView.vue';
import { PersonFilling } from '@shared/people/PersonFilling';
import { type CustomerForm, type Person, personOf } from './CustomerForm';

/** Whom a form is for, with the region that stands beside its fields; `PersonFilling` says what stays when another one is chosen. */
export function usePerson(form: CustomerForm, regions: () => InstanceType<typeof AddressView> | null) {
  const filling = reactive(
    new PersonFilling<keyof Person>({
      name: 'label',
      tel: 'tel',
      region: 'region',
      community: 'communityName',
      address: 'projectAddress',
    }),
  );
  const person = computed<Person>({
    get: () => ({ ...form.fields, region: (regions()?.names ?? []).join(' ').trim() }),
    set({ region, ...texts }) {
      assign(form.fields, texts);
      regions()!.names = region.split(' ');
    },
  });

  return {
    /** The form is filled from its own record. */
    begin(given: Person): void {
      person.value = given;
      filling.begin(given, true);
    },

    choose: (next: Person): void => void (person.value = filling.choose(person.value, next)),

    /** No plan is chosen any more. */
    letGo: (): void => void (person.value = filling.letGo(person.value)),

    /** The name that was typed to find somebody. */
    soughtName: (): string => filling.soughtName(person.value),

    /** What stands below telephone and address. */
    notes: computed(() => filling.notes(person.value)),

    /** Puts the region before the address. */
    insertRegion: (): void => void (form.fields.projectAddress = filling.insertRegion(person.value, '-')),

    write(customer: CustomerData): void {
      filling.begin(person.value, false); // what others change in the record from now on is shown
      const isNowhere = !person.value.region && personOf(customer).region !== ''; // somebody else was there
      form.write(customer, regions()?.getData());
      if (isNowhere) customer.take({ provinceID: '', cityID: '', areaID: '', areaInfo: '', areaLabel: '' });
    },
  };
}
